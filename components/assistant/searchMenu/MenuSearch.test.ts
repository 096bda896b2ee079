/*
 * Checks how the state of the search menu becomes the condition text that is sent, without drawing
 * anything. The first two tests each build an entry from the same search definition and change it
 * step by step, so the order of their lines matters. The last passes a fixed day, so its result
 * doesn't hang on the clock.
 */
import { expect, test } from 'vitest'
import { Refusal } from '../../../rules/Refusal.ts'
import type { ObjectSearch } from '../../../wire/search/objectSearch.ts'
import { MenuSearch, withAccountingYear } from './MenuSearch.ts'

const search: ObjectSearch = {
  operators: 'full',
  period: '',
  yearStart: '',
  yearEnd: '',
  fields: [
    { displayName: 'Amount', logicalName: 'amount', physicalName: 'h.amount', type: 'number' },
    { displayName: 'Due', logicalName: 'due', physicalName: 'h.due', type: 'date' },
    { displayName: 'Name', logicalName: 'name', physicalName: 'h.name', type: 'text' },
  ],
  args: [{ name: 'cust', title: 'Customer', type: 'text', mandatory: false }],
  filters: [
    { name: 'Open', expression: "h.name = 'O'", isDefault: true },
    { name: 'Over ? until ?', expression: "h.amount > '?' And h.due BETWEEN '?' AND '?'", isDefault: false },
  ],
}
const [open, over] = search.filters as [ObjectSearch['filters'][0], ObjectSearch['filters'][0]]
const queryOf = (entry: MenuSearch): unknown => {
  const written = entry.write()
  return written instanceof Refusal ? written : written.data[3]
}

test('each filter in use goes out in brackets, with what was typed for it', () => {
  const entry = new MenuSearch(search, 'dd-MMM-yyyy')
  expect(queryOf(entry)).toBe("( h.name = 'O' )")
  // Prompt 1 is the BETWEEN, and end 1 its later day. Entering it ticks the filter, but the amount
  // and the earlier day are still missing, so the whole search is refused.
  entry.enterAnswer(over, 1, 1, '31.1.27')
  expect([entry.isInUse(over), queryOf(entry)]).toEqual([true, new Refusal('promptEmpty', over.name)])
  entry.enterAnswer(over, 0, 0, '12,549.13')
  entry.enterAnswer(over, 1, 0, '1/1/27')
  entry.use(open, false)
  expect(queryOf(entry)).toBe("( h.amount > '12549.13' And h.due BETWEEN '01-Jan-2027' AND '31-Jan-2027' )")
  entry.enterAnswer(over, 0, 0, 'much')
  expect(queryOf(entry)).toEqual(new Refusal('promptEmpty', over.name))
})

test('a filter of one’s own joins them, keeps its tick when it is changed, and goes with its answers', () => {
  const entry = new MenuSearch(search, 'dd-MMM-yyyy')
  const own = { name: 'Named ?', expression: " h.name LIKE '%?%' ", isDefault: false }
  entry.keep(own)
  // The quote has to be doubled, and the word And has to stay inside the value.
  entry.enterAnswer(own, 0, 0, "O'Neil And")
  entry.enter('cust', 'A&B=1')
  const written = entry.write()
  if (written instanceof Refusal) throw new Error(written.code)
  expect(written.data).toEqual(['A&B=1:', 'cust:', 'text:', "( h.name = 'O' )And( h.name LIKE '%O''Neil And%' )", ''])
  expect([...written.scope.filters.keys()]).toEqual(['open', 'named ?'])
  entry.use(own, false)
  const changed = { ...own, name: 'Called ?' }
  // The expression is the same, so the answer moves to the key of the new name.
  entry.keep(changed, own)
  expect([entry.own, entry.isInUse(changed), entry.answer(changed, 0, 0)]).toEqual([[changed], false, "O'Neil And"])
  entry.keep({ ...changed, expression: " h.amount > '?' " }, changed)
  expect(entry.answer(changed, 0, 0)).toBe('')
  // Filters are removed by identity, so this takes the very object that was kept, not an equal
  // copy.
  entry.remove(entry.own[0]!)
  expect(queryOf(entry)).toBe("( h.name = 'O' )")
})

test('without an accounting year of the server it runs from April to March; it is taken whole, or not at all', () => {
  const year = { yearStart: '2026-04-01 00:00:00.0', yearEnd: '2027-03-31 00:00:00.0' }
  expect(withAccountingYear(search, new Date(2027, 0, 5))).toMatchObject(year)
  // A start without an end is dropped: 2020 gives way to the pair worked out from 2027.
  expect(withAccountingYear({ ...search, yearStart: '2020-01-01 00:00:00.0' }, new Date(2027, 0, 5))).toMatchObject(year)
})
