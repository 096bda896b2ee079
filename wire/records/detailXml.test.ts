/*
 * Follows rows from a server's reply through readDetails into fields and out again through
 * writeDetail, and pins the exact text that goes back. It also covers how rows without an id are
 * numbered and that unreadable text throws instead of giving an empty list.
 */
import { expect, test } from 'vitest'
import { readDetails, writeDetail } from './detailXml.ts'

/**
 * Detail1 and Detail20 stand beside Detail2 because only the exact name may match. The remarks
 * hold "]]>" split over two CDATA sections, since one section can't contain it.
 */
const reply = `<?xml version="1.0"?><Root><Detail1 domID="1"/><Detail2 objName='old' domID='007' dbID='SO1:7' selected='N' lock='x'>
  <attribute pkNames='a&amp;b:' updateFlag='E'/>
  <item_code protect='1' hint='"new"'>it's &lt;5&gt;</item_code><remarks xml:space='preserve'><![CDATA[ ends ]]]]><![CDATA[> early ]]></remarks><empty/>
  <sizes>S~~M</sizes><Taxes><Tax n='1'/></Taxes><Taxes><Tax n='2'/></Taxes></Detail2><Detail20 domID="1"/></Root>`

test('a row goes back with all that came: its ids, texts, flags, and elements that only the server knows', () => {
  const [row, ...others] = readDetails(reply, 2)
  expect(others).toEqual([])
  const written = writeDetail(row!, 'order')
  expect(written).toBe(
    `<Detail2 objContext="2" objName="order" domID="007" dbID="SO1:7" selected="Y" lock="x" >` +
      `<attribute IS_CHANGE = "Y"  pkNames="a&amp;b:" updateFlag="E"/>` +
      `<item_code id='Detail2_SEP1_007_SEP1_item_code' protect='1' visible='' hint='&quot;new&quot;'><![CDATA[it's <5>]]></item_code>` +
      `<remarks id='Detail2_SEP1_007_SEP1_remarks' protect='' visible=''><![CDATA[ ends ]]]]><![CDATA[> early ]]></remarks>` +
      `<empty id='Detail2_SEP1_007_SEP1_empty' protect='' visible=''><![CDATA[]]></empty>` +
      `<sizes id='Detail2_SEP1_007_SEP1_sizes' protect='' visible=''><![CDATA[S~~M]]></sizes>` +
      `<Taxes><Tax n="1"/></Taxes><Taxes><Tax n="2"/></Taxes></Detail2>`,
  )
  // Reading the written row again joins both sections into the one value.
  expect(readDetails(written, 2)[0]?.fields.get('remarks')?.value).toBe(' ends ]]> early ')
})

// Counting starts at 1 and skips the 2 that the second row bears, so the third gets 3. A dbID
// alone doesn't count as an id, hence 4.
test('rows without an id are numbered, and none takes the place of another', () => {
  const rows = readDetails('<Detail2><a>first</a></Detail2><Detail2 domID="2"/><Detail2/><Detail2 dbID="x"/>', 2)
  expect(rows.map(({ domID }) => domID)).toEqual(['1', '2', '3', '4'])
})

test.each(['', 'false', '<Detail2><a></Detail2>'])('no rows can be read from %j', (text) => {
  expect(() => readDetails(text, 2)).toThrow('No rows of form 2')
})
