import { expect, test } from 'vitest'
import { ObjDetails } from './ObjDetails.ts'
import { getStartForm } from './startForm.ts'

test.each([
  ['', '', undefined, 1],
  ['2', '3', undefined, 2],
  ['2', '3', '<Root><startForm>4</startForm></Root>', 4],
  ['2', '3', 'broken <', 3],
  ['2', '-1', '<Root><startForm> </startForm></Root>', 2],
])('an object that starts at %j and goes on at %j begins after %j with form %i', (startForm, redirectForm, left, form) => {
  const details = new ObjDetails('visit')
  details.object = { ...details.object, startForm, redirectForm }
  expect(getStartForm(details, left)).toBe(form)
})
