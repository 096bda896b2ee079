/*
 * Writes a search and reads it back, then gives the reader looser and looser layouts of the same
 * data. Each later text is cut from the one before by a pattern, so a change in the order in which
 * the writer puts its elements breaks these steps too.
 */
import { expect, test } from 'vitest'
import { readXml } from '../../kit/texts/xml.ts'
import { type ObjectSearch, readObjectSearch, writeObjectSearch } from './objectSearch.ts'

const search: ObjectSearch = {
  operators: 'basic',
  period: 'A',
  yearStart: '2026-07-01 00:00:00.0',
  yearEnd: '2027-06-30 00:00:00.0',
  fields: [{ displayName: 'Amount <EUR>', logicalName: 'amount', physicalName: 'T.amount', type: 'number' }],
  args: [{ name: 'from', title: 'From', type: 'date', mandatory: true }],
  filters: [{ name: 'Over ?', expression: "T.amount > '?'", isDefault: true }],
}

test('how an object can be searched for is read as it was written, and as phones have kept it', () => {
  expect(readObjectSearch(readXml(writeObjectSearch(search))!)).toEqual(search)
  // The small "a" must come back as "A".
  const before = `<search operators="basic" period="a" yearStart="${search.yearStart}" yearEnd="${search.yearEnd}">
    <field displayName="Amount &lt;EUR&gt;" logicalName="amount" physicalName="T.amount" type="number" computeString=""/>
    <argument name="from" title="From" type="date" mandatory="Y"/>
    <filter default_opt="Y"><name>Over ?</name><expression>T.amount &gt; '?'</expression></filter></search>`
  expect(readObjectSearch(readXml(before)!)).toEqual(search)
  const grouped = writeObjectSearch(search).replace(/(<COLINFO.*)(<FORMALARG.*)(<filter.*<\/filter>)/s, '<a><b>$1</b>$2</a><c>$3</c>')
  expect(grouped).toContain('</a><c>')
  expect(readObjectSearch(readXml(grouped)!)).toEqual(search)
  // Without the element "search" its `operators` are gone too, and the reader falls back to
  // "full". The empty "field" in the form must not count: that name is looked for only inside of
  // "search".
  const scattered = grouped.replace(/<search.*?>(.*)<\/search>/s, '<Reply><form><field/></form>$1</Reply>')
  expect(readObjectSearch(readXml(scattered)!)).toEqual({ ...search, operators: 'full' })
  expect(readObjectSearch(readXml('<Reply><form/></Reply>')!)).toBe(undefined)
})
