/*
 * Checks the titles of what is in force, and what remains of the scope once each of them is taken
 * away.
 */
import { expect, test } from 'vitest'
import { nothingSet, type Scope } from '../../../rules/Scope.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import type { ObjectSearch } from '../../../wire/search/objectSearch.ts'
import { inForce } from './inForce.ts'

openStartPage()

const date = { type: 'date', mandatory: false }
/**
 * Two prompts but one "?" in the name: the second answer has to find its place at the end.
 */
const filter = { name: 'Over ? or under', expression: "T.amount > '?' Or T.amount BETWEEN '?'", isDefault: false }
const search: ObjectSearch = {
  operators: 'full',
  period: '',
  yearStart: '',
  yearEnd: '',
  fields: [{ displayName: 'Amount', logicalName: 'amount', physicalName: 'T.amount', type: 'number' }],
  args: [
    { name: 'from', title: 'From', ...date },
    { name: 'to', title: 'To', ...date },
    { name: 'customer', title: 'Customer', type: 'text', mandatory: true },
  ],
  filters: [filter],
}

test('each thing that is set can be taken away, unless the list needs it', () => {
  // The filter's key is its name in small letters. The first prompt has one value, BETWEEN has
  // two.
  const scope: Scope = {
    period: { code: 'M', text: '202701' },
    values: { from: '01-Jan-2027', to: '31-Jan-2027', customer: 'A' },
    filters: new Map([['over ? or under', { expression: filter.expression, given: [['5000'], ['1', '9']] }]]),
  }
  const all = inForce(search, search.filters, scope, new Map())
  expect(all.map(({ title }) => title)).toEqual(['January 2027', 'Customer: A', 'Over 5,000 or under 1 – 9'])
  // Without the period, customer and filter remain; the mandatory customer can't go; without the
  // filter, all values stay.
  expect(all.map(({ without }) => without && [Object.keys(without.values), without.filters.size])).toEqual([
    [['customer'], 1],
    undefined,
    [['from', 'to', 'customer'], 0],
  ])
  expect(all[0]!.without!.period).toEqual(nothingSet.period)
})
