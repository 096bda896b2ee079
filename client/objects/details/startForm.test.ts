/*
 * Checks at which form a record begins, before and after a save, for start and redirect values
 * that are empty, valid or negative.
 */
import { expect, test } from 'vitest'
import { ObjDetails } from './ObjDetails.ts'
import { getStartForm, redirectNext } from './startForm.ts'

test.each([
  ['', '', 1, 1],
  ['2', '3', 2, 3],
  ['2', '-1', 2, 2],
])(
  'an object that starts at %j and goes on at %j begins with form %i, and once after a save with form %i',
  (startForm, redirectForm, first, next) => {
    const details = new ObjDetails('visit')
    details.object = { ...details.object, startForm, redirectForm }
    expect(getStartForm(details, true)).toBe(first)
    redirectNext(details)
    // The order matters: asking with false leaves the redirection in place, the first true uses it
    // up. With "-1" it falls back to form 2.
    expect([getStartForm(details, false), getStartForm(details, true), getStartForm(details, true)]).toEqual([first, next, first])
  },
)
