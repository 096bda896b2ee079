import { expect, test } from 'vitest'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { readFilterExpression } from '../../../wire/search/filterExpression.ts'
import type { ObjectSearch } from '../../../wire/search/objectSearch.ts'
import { readArguments } from '../../../wire/search/searchArguments.ts'
import { everything } from '../list/fetchRows.ts'
import { inForce } from './inForce.ts'
import { firstScope, nothingSet, type Scope, writeScope } from './Scope.ts'

openStartPage()

const field = (logicalName: string, type: string) => ({ displayName: logicalName, logicalName, physicalName: `T.${logicalName}`, type })
const date = { type: 'date', mandatory: false }
const search: ObjectSearch = {
  ...{ operators: 'full', period: '', yearStart: '', yearEnd: '' },
  fields: [field('name', 'text'), field('amount', 'number')],
  args: [
    { name: 'from', title: 'From', ...date },
    { name: 'to', title: 'To', ...date },
    { name: 'customer', title: 'Customer', type: 'text', mandatory: true },
  ],
  filters: [
    { name: 'Named ?', expression: "OLD.name LIKE '%?%'", isDefault: false },
    { name: 'Over ? or under', expression: "T.amount > '?' Or T.amount BETWEEN '?'", isDefault: false },
    { name: 'Ends with ?', expression: "T.name LIKE '%?'", isDefault: false },
    { name: 'Old', expression: "T.gone = '1'", isDefault: false },
    { name: 'Broken', expression: "T.name = 'x", isDefault: false },
  ],
}
const asked = (scope: Partial<Scope>) => writeScope(search, search.filters, { ...nothingSet, values: { customer: 'A' }, ...scope })
/** Filters in use, with what was entered for them. */
const inUse = (...filters: [string, string[][]][]): Scope['filters'] =>
  new Map(
    filters.map(([key, given]) => [key, { expression: search.filters.find(({ name }) => name.toLowerCase() === key)!.expression, given }]),
  )
const using = (...filters: [string, string[][]][]) => asked({ filters: inUse(...filters) })

test.each(["O'Neil", 'Research And Development', '100 %', 'Why?', "' Or ''='"])('%s is looked for as it was entered', (value) => {
  const found = using(['named ?', [[value]]])
  const condition = { column: 'T.name', operator: 'CONTAINS', values: [value] }
  expect(typeof found === 'string' ? found : readFilterExpression(found.query)).toEqual([[condition]])
})

test.each([
  ['a mandatory value is missing', asked({ values: {} }), 'Search parameter is mandatory'],
  ['the last day lies before the first', asked({ values: { customer: 'A', from: '05-Jan-2027', to: '04-Jan-2027' } }), 'before the first'],
  ['a prompt is empty', using(['named ?', [[' ']]]), '“Named ?” asks for a value'],
  ['one end of a range is missing', using(['over ? or under', [['1'], ['2', '']]]), 'asks for a value'],
  [
    'a filter asks for something else since',
    asked({ filters: new Map([['named ?', { expression: "T.amount > '?'", given: [['12000']] }]]) }),
    '“Named ?” asks for a value',
  ],
  ['a field is gone', using(['old', []]), 'a field that is gone'],
  ['the conditions break off', using(['broken', []]), 'can’t be read'],
  ['a value would be taken for another pattern', using(['ends with ?', [['100 %']]]), 'Use CONTAINS'],
])('%s: the list is not asked for, and says why', (_, found, message) => expect(found).toContain(message))

test('what is set goes to the server, filters multiplied out; what is empty stays at home', () => {
  const found = using(['named ?', [['Ca:fé']]], ['over ? or under', [['5000'], ['1', '9']]])
  if (typeof found === 'string') throw new Error(found)
  expect(found.query).toBe(" T.name LIKE '%Ca:fé%' And T.amount > '5000' Or T.name LIKE '%Ca:fé%' And T.amount BETWEEN '1' AND '9' ")
  expect(readArguments(found)).toEqual([{ name: 'customer', type: 'text', value: 'A' }])
  expect(writeScope({ ...search, args: [] }, [], nothingSet)).toBe(everything)
})

test('it begins with the month, and each thing that is set can be taken away, unless the list needs it', () => {
  const first = firstScope(search, new Date(2027, 0, 5, 23))
  expect(first).toMatchObject({ period: { code: 'M', text: '202701' }, values: { from: '01-Jan-2027', to: '31-Jan-2027' } })
  const scope: Scope = {
    ...first,
    values: { ...first.values, customer: 'A' },
    filters: inUse(['over ? or under', [['5000'], ['1', '9']]]),
  }
  const all = inForce(search, search.filters, scope, new Map())
  expect(all.map(({ title }) => title)).toEqual(['January 2027', 'Customer: A', 'Over 5000 or under 1 – 9'])
  expect(all.map(({ without }) => without && [Object.keys(without.values), without.filters.size])).toEqual([
    [['customer'], 1],
    undefined,
    [['from', 'to', 'customer'], 0],
  ])
})
