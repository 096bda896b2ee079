import { expect, test } from 'vitest'
import { openStartPage } from '../../tools/openStartPage.ts'
import { plainField } from './layout/LooseForm.ts'
import { wordsFor } from './wordsFor.ts'

openStartPage()
const options = [
  ['Draft', 'D'],
  ['Closed', 'd'],
] as const

test.each([
  [{ format: '[yes/no]' }, 'true', 'Yes'],
  [{ format: '[yes/no]' }, 'N', 'No'],
  [{ format: '[yes/no]' }, '', ''],
  [{ options }, 'd', 'Closed'],
  [{ options, format: '[multiInput]' }, 'D,d,x', 'Draft, Closed, x'],
  [{ format: '[answers]' }, '[{"ANSW_TEXT":"Rye","IS_CORRECT_ANSW":"Y"},{"ANSW_TEXT":"Oat","IS_CORRECT_ANSW":"N"}]', 'Rye ✓, Oat'],
  [{ type: 'decimal', precision: 2 }, '5656.95', '5,656.95'],
  [{ format: '[percentage]' }, '35', '35 %'],
  [{ format: '[rating,5]' }, '4', '4/5'],
  [{ format: '[daterange]' }, '05-Jan-2027..09-Jan-2027', '05-Jan-2027 – 09-Jan-2027'],
])('a list says of %o with "%s": "%s"', (column, value, words) => {
  expect(wordsFor(plainField('Detail1.1.x', 'Field', column), value)).toBe(words)
})
