/*
 * Checks how one row is compared with a search text, and how filters narrow a list step by step.
 * Visibility is read back from the rows themselves, since the manager changes the entries it was
 * given.
 */
import { expect, test } from 'vitest'
import { FeedEntry } from './FeedEntry.ts'
import { FeedsManager } from './FeedsManager.ts'

const entry = (values: Record<string, string | null>): FeedEntry =>
  new FeedEntry(new Map(Object.entries(values)), [document.createElement('div'), document.createElement('small')])

// Kind 0 is contains, 1 equals and 2 starts with; 3 is unknown and matches nothing. Case counts
// only for 1, so "xaby" fails there. An empty text fits before the field is looked up, even for
// the unknown "none".
test.each([
  ['name', 'ab', 0, true],
  ['name', 'AB', 2, false],
  ['name', 'xa', 2, true],
  ['name', 'xABy', 1, true],
  ['name', 'xaby', 1, false],
  ['name', 'x', 3, false],
  ['Name', 'x', 0, false],
  ['city', 'n', 0, false],
  ['none', '', 1, true],
])('a row with the name "xABy" matches %s %j of kind %i: %s', (field, text, kind, fits) => {
  expect(entry({ name: 'xABy', city: null }).matches(field, text, kind)).toBe(fits)
})

test('each filter narrows the result of the one before, until the list is restored', () => {
  const item = (name: string, selected: string, qty: string) => entry({ name, selected, qty })
  const entries = [item('Olive oil', 'Y', '9'), item('Olives', 'N', '10'), item('Oats', 'N', '9'), item('Rice', 'Y', '1')]
  const manager = new FeedsManager(entries, 0)
  const shown = (): string[] => entries.filter((one) => one.isVisible()).map((one) => one.feedData.get('name')!)

  manager.filterByMapping('name', 'o', '')
  // "o" has left all but Rice; of those, Olive oil and Oats have 9, but Olive oil is selected.
  manager.filterByMapping('qty', '9', 'notmapped')
  expect(shown()).toEqual(['Oats'])
  // What can't be found leaves the searched rows in sight, and nothing is lost for the next try.
  expect(() => manager.filterByMapping('name', 'rice', 'NOTMAPPED')).toThrow('No match found.')
  expect(shown()).toEqual(['Oats'])

  manager.filterByMapping('name', '', '')
  expect(() => manager.filterByMapping('name', 'oats', 'MAPPED')).toThrow('No match found.')
  expect(shown()).toEqual(['Olive oil', 'Rice'])
  // The failed filter kept the full list as candidates, so Olives, hidden just now, is found
  // again.
  manager.search('name', 'oli')
  expect(shown()).toEqual(['Olive oil', 'Olives'])
})
