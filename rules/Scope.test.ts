import { expect, test } from 'vitest'
import { everything } from '../wire/search/feedSearch.ts'
import { readFilterExpression } from '../wire/search/filterExpression.ts'
import type { ObjectSearch } from '../wire/search/objectSearch.ts'
import { readArguments } from '../wire/search/searchArguments.ts'
import { Refusal } from './Refusal.ts'
import { firstScope, nothingSet, type Scope, writeScope } from './Scope.ts'

const pattern = 'dd-MMM-yyyy'
const field = (logicalName: string, type: string) => ({ displayName: logicalName, logicalName, physicalName: `T.${logicalName}`, type })
const date = { type: 'date', mandatory: false }
const search: ObjectSearch = {
  operators: 'full',
  period: '',
  yearStart: '',
  yearEnd: '',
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
    { name: 'Like ?', expression: "T.name LIKE '?'", isDefault: false },
    { name: 'Old', expression: "T.gone = '1'", isDefault: false },
    { name: 'Broken', expression: "T.name = 'x", isDefault: false },
  ],
}
const asked = (scope: Partial<Scope>) => writeScope(search, search.filters, { ...nothingSet, values: { customer: 'A' }, ...scope }, pattern)
/** Filters in use, with what was entered for them. */
const inUse = (...filters: [string, string[][]][]): Scope['filters'] =>
  new Map(
    filters.map(([key, given]) => [key, { expression: search.filters.find(({ name }) => name.toLowerCase() === key)!.expression, given }]),
  )
const using = (...filters: [string, string[][]][]) => asked({ filters: inUse(...filters) })

test.each(["O'Neil", 'Research And Development', '100 %', 'Why?', "' Or ''='"])('%s is looked for as it was entered', (value) => {
  const found = using(['named ?', [[value]]])
  const condition = { column: 'T.name', operator: 'CONTAINS', values: [value] }
  expect(found instanceof Refusal ? found : readFilterExpression(found.query)).toEqual([[condition]])
})

test.each([
  ['a mandatory value is missing', asked({ values: {} }), new Refusal('searchMandatory')],
  [
    'the last day lies before the first',
    asked({ values: { customer: 'A', from: '05-Jan-2027', to: '04-Jan-2027' } }),
    new Refusal('periodEndsEarly'),
  ],
  ['a prompt is empty', using(['named ?', [[' ']]]), new Refusal('promptEmpty', 'Named ?')],
  ['one end of a range is missing', using(['over ? or under', [['1'], ['2', '']]]), new Refusal('promptEmpty', 'Over ? or under')],
  [
    'a filter asks for something else since',
    asked({ filters: new Map([['named ?', { expression: "T.amount > '?'", given: [['12000']] }]]) }),
    new Refusal('promptEmpty', 'Named ?'),
  ],
  ['a field is gone', using(['old', []]), new Refusal('filterFieldGone', 'Old')],
  ['the conditions break off', using(['broken', []]), new Refusal('filterUnreadable', 'Broken')],
  ['a value would be taken for another pattern', using(['ends with ?', [['100 %']]]), new Refusal('percentAtEnd', '100 %')],
])('%s: the list is not asked for, and says why', (_, found, refusal) => expect(found).toEqual(refusal))

test('what is set goes to the server, filters multiplied out; what is empty stays at home', () => {
  const found = using(['named ?', [['Ca:fé']]], ['over ? or under', [['5000'], ['1', '9']]])
  if (found instanceof Refusal) throw new Error(found.code)
  expect(found.query).toBe(" T.name LIKE '%Ca:fé%' And T.amount > '5000' Or T.name LIKE '%Ca:fé%' And T.amount BETWEEN '1' AND '9' ")
  expect(using(['like ?', [['Caf%']]])).toMatchObject({ query: " T.name LIKE 'Caf%' " })
  expect(readArguments(found)).toEqual([{ name: 'customer', type: 'text', value: 'A' }])
  expect(writeScope({ ...search, args: [] }, [], nothingSet, pattern)).toBe(everything)
})

test('it begins with the month', () => {
  const first = firstScope(search, pattern, new Date(2027, 0, 5, 23))
  expect(first).toMatchObject({ period: { code: 'M', text: '202701' }, values: { from: '01-Jan-2027', to: '31-Jan-2027' } })
})
