/*
 * Draws one field at a time in a browser, types into it, leaves it, and looks at what has become
 * of it: the value and the error in the model, what the input shows, and `told`, the pairs of old
 * and new value that the form heard of. A field is described as a layout describes its column,
 * with numbers and switches as strings. Leaving it is what sets off the tidying, the check and the
 * telling, so expectations about these come after leave() or a blur.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { openStartPage } from '../../tools/openStartPage.ts'
import { showField as show } from '../../tools/showField.ts'
import { writeOptions } from '../../wire/details/formMetadata.ts'
import { session } from '../core/session.ts'
import { ZynStorage } from '../core/storage/ZynStorage.ts'
import type { FieldId } from '../objects/record/fieldKey.ts'
import { focusToNextWidget } from './layout/focusToNextWidget.ts'

/**
 * Form 1, row 1, column x: the same place that the XML of a server's reply names further down.
 */
const id: FieldId = 'Detail1.1.x'
const options = writeOptions([
  ['Own lorry', 'L'],
  ['Parcel', 'P'],
])
/**
 * No precision counts as 0 decimals, so this one takes whole numbers only, while `price` takes
 * two.
 */
const number = { type: 'decimal' }
const price = { type: 'decimal', precision: '2' }
const date = { type: 'java.util.Date' }

// The dates below are read and written in the session's formats, so these have to be set before a
// field is drawn.
beforeEach(() => {
  openStartPage()
  session.server.applDateTime = 'dd-MMM-yyyy'
  session.server.applDateTimeFormat = 'dd-MMM-yyyy HH:mm:ss'
})

// Blanks and line ends that close a value are not shown, yet they count as unchanged. "Ring" and
// four blanks, plus "s" and a backspace, reads "Ring" again, and the value with its blanks is put
// back. With "Ring" and two line ends the second backspace takes the "g", not a line end: hence
// "Rink". A text of length 8 is cut to "Ring at ", which is 8 characters with its last blank.
test.each([
  ['a number', price, '52.', '5', '52.5'],
  ['a part of one', price, '', '.5', '0.5'],
  ['a part of one', price, '', ',5', '0.5'],
  ['zeros that say nothing', price, '', '7.500', '7.50'],
  ['an amount as phones show it', price, '', '1,250.75', '1250.75'],
  ['an amount as others write it', price, '', '1.250,75', '1250.75'],
  ['a decimal comma', price, '', '12,5', '12.5'],
  ['thousands with a comma', price, '', '1,250,000.5', '1250000.5'],
  ['a number without decimals', number, '24', '.00', '24'],
  ['a number that is below zero', price, '-5.0', '1', '-5.01'],
  ['a date', date, '', '5.1.2027', '05-Jan-2027'],
  ['a date', date, '', '5-jan-27', '05-Jan-2027'],
  ['a birthday', date, '', '03.05.58', '03-May-1958'],
  ['a date with its time', { format: '[datetime]' }, '', '05-Jan-2027 9:30:00', '05-Jan-2027 09:30:00'],
  ['a date with its time', { format: '[datetime]' }, '', '07-Jan-2027 09:05', '07-Jan-2027 09:05:00'],
  ['a time', { format: '[time]' }, '', '9:05', '09:05'],
  ['a time', { format: '[time]' }, '', '9:05:30', '09:05'],
  ['a part of a hundred', { format: '[percentage]' }, '0', '35', '35'],
  ['several values', { format: '[multiInput]' }, 'Bio', 'bio,Halal,Kosher', 'Bio,Halal,Kosher'],
  ['several numbers of a list', { ...number, multiValue: 'employee' }, '1001', '1002', '1001,1002'],
  ['a price that its server writes with more zeros', price, '7.5000', '1{Backspace}', '7.5000'],
  ['a text', { length: '8' }, 'Ring', ' at <b>', 'Ring at '],
  ['a text that its column has filled up', { length: '8' }, 'Ring    ', ' at', 'Ring at'],
  ['a text that its column has filled up', { length: '8' }, 'Ring    ', 's{Backspace}', 'Ring    '],
  ['a text of several lines', { editStyle: 'lines' }, 'Ring\n\n', 's{Backspace}{Backspace}k', 'Rink'],
])('%s %o: after "%s" the user types "%s"', async (_, column, before, typed, kept) => {
  const { model, told, input, leave } = show(column as Record<string, string>, before)
  input().focus()
  // Far beyond the end of these texts, which puts the cursor behind the last character.
  input().setSelectionRange(99, 99)
  await userEvent.keyboard(typed)
  leave()
  expect(model.get(id).value).toBe(kept)
  // A value that ends as it began is told to nobody, so the last entry is missing: "7.5000" stays
  // as it is and doesn't become "7.50".
  expect(told.map(([, after]) => after).at(-1)).toBe(kept === before ? undefined : kept)
})

test.each([
  ['an empty field', { required: '1' }, '', 'Please fill this in'],
  ['no date', date, '31-Feb-2027', expect.stringContaining('Please enter a date like')],
  ['a time in place of a date', date, '09:05', expect.stringContaining('Please enter a date like')],
  ['no number', number, '12 pieces', 'Please enter a number'],
  ['no amount', price, '1.2.3', 'Please enter a number'],
  ['an amount that is too precise', price, '1250.005', 'At most 2 decimals'],
  ['no time', { format: '[time]' }, '25:00', expect.stringContaining('Please enter a time like')],
  ['no mail', { format: '[email]' }, 'anna@tornholm', 'Please Enter Valid Mail Id.'],
  ['no phone', { format: '[phone]' }, 'at home', 'Please Enter Mobile Number.'],
  ['half a range', { format: '[daterange]' }, '05-Jan-2027..', expect.stringContaining('Please enter a date like')],
  ['a range that ends early', { format: '[daterange]' }, '05-Jan-2027..04-Jan-2027', 'The last day lies before the first'],
  [
    'a question without a correct answer',
    { format: '[answers]' },
    '[{"ANSW_TEXT":"Yes","IS_CORRECT_ANSW":"N"}]',
    'Please select atleast one correct answer',
  ],
])('%s is marked, told to nobody, and free again as soon as it changes', async (_, column, wrong, message) => {
  const { model, told, element, leave } = show(column as Record<string, string>, 'x')
  element.querySelector<HTMLElement>('[fieldid]')!.focus()
  // Goes straight to the model, so that values can be tried which an input might not let through.
  model.type(id, wrong)
  leave()
  // The mark goes through afterPress, which may put it off until a button is let go, so it is
  // waited for. Some messages are matchers, which toEqual understands and toBe doesn't.
  await expect.poll(() => model.get(id).error).toEqual(message)
  expect(element.textContent).toContain(model.get(id).error)
  expect(element.querySelector('[fieldid]')!.getAttribute('aria-invalid')).toBe('true')
  // Rounded it would look right.
  const shown = element.querySelector('.amountShown')
  if (shown) expect(shown.textContent).toBe(wrong)
  expect(told).toEqual([])
  // For a date or a mail "7" is wrong as well: the mark goes with the change, before the value is
  // judged again.
  model.type(id, '7')
  expect(element.classList.contains('error')).toBe(false)
})

test('the first tap on a number lets the next key take its place, the second sets the cursor', async () => {
  const { model, input } = show(number, '35')
  await userEvent.click(input())
  await userEvent.keyboard('4')
  expect(model.get(id).value).toBe('4')
  await userEvent.click(input())
  await userEvent.keyboard('{End}0')
  expect(model.get(id).value).toBe('40')
})

// Unlike a text, a number that is too long isn't cut: "12500" stays whole in a field of 4 digits,
// since "1250" would be another amount.
test.each([
  [number, '1.5', 'Whole numbers only'],
  [number, '-5', 'No minus here'],
  [number, '1e3', 'Please enter a number'],
  [{ ...number, length: '4' }, '12500', 'At most 4 digits'],
  [price, '7.125', 'At most 2 decimals'],
])('no other number is made of what %o refuses: "%s" stays, and is marked', async (column, typed, message) => {
  const { model, told, input, leave } = show(column, '7')
  // The click lets the first key replace the "7", so the input holds just what is typed.
  await userEvent.click(input())
  await userEvent.keyboard(typed)
  leave()
  await expect.poll(() => model.get(id).error).toBe(message)
  expect([input().value, told]).toEqual([typed, []])
})

test('who leaves the field that he was led to has forgotten nothing; where he went himself, he has', async () => {
  const { model, element, input, leave } = show({ required: '1' }, '')
  focusToNextWidget(element)
  expect(document.activeElement).toBe(input())
  leave()
  expect(model.get(id).error).toBe('')
  input().focus()
  leave()
  expect(model.get(id).error).toBe('Please fill this in')
})

// The same "at home" is refused above, where it replaces an "x". Here it is the value that the
// record came with, which the check is given to compare.
test('what others have written is not held against who only looks at it', () => {
  const { model, input, leave } = show({ format: '[phone]' }, 'at home')
  input().focus()
  leave()
  expect(model.get(id).error).toBe('')
})

test('what the server sends meanwhile spares what is typed, and a change is told once', async () => {
  const { model, told, input, leave } = show({}, 'Café')
  input().focus()
  // Taken before the typing: by it the model can tell that " Grünwald" is newer than the reply,
  // which would otherwise put "CAFE" in its place.
  const since = model.leaving()
  await userEvent.keyboard(' Grünwald')
  model.loadDetailXml(1, '<Detail1 domID="1"><x>CAFE</x></Detail1>', since)
  expect(input().value).toBe('Café Grünwald')
  leave()
  // The first leaving has ended the entry, so a second visit without a key has no old value to
  // tell of.
  input().focus()
  leave()
  expect(told).toEqual([['Café', 'Café Grünwald']])
})

test('a value that a list does not offer any more stays until another is chosen', async () => {
  const { model, told, input, leave } = show({ values: options }, 'T   ')
  input().focus()
  leave()
  expect(input().value).toBe('T   ')
  await userEvent.selectOptions(input(), 'Parcel')
  expect([model.get(id).value, told]).toEqual(['P', [['T   ', 'P']]])
  expect(document.getElementById(`${id}_Id_1`)!.textContent).toBe('Parcel')
})

// Codes are compared to the letter: "M" and "m" are two choices and may stand side by side in one
// value. Several values without a list are less strict: above, "bio" is dropped beside "Bio".
test('options may have the same words, and codes that differ only in their case', async () => {
  const sizes = writeOptions([
    ['Medium', 'm'],
    ['Men', 'M'],
    ['Men', 'X'],
  ])
  const { element, input, told } = show({ values: sizes }, 'M')
  expect(element.querySelector('option:checked')!.textContent).toBe('Men')
  await userEvent.selectOptions(input(), 'X')
  expect(told).toEqual([['M', 'X']])
  const several = show({ values: sizes, format: '[multiInput]' }, 'M')
  several.input().focus()
  await userEvent.keyboard('medi')
  await userEvent.click(await vi.waitFor(() => document.querySelector('[role="option"]')!))
  expect(several.told).toEqual([['M', 'M,m']])
})

// Two inputs stand for the one field: the one that is read says "Parcel", the one with the field's
// id keeps "P".
test('a list that is locked is a text that can be read, with its code for scripts', () => {
  const { element, input } = show({ values: options }, 'P', true)
  expect([element.querySelector<HTMLInputElement>('[readonly]')!.value, input().value]).toEqual(['Parcel', 'P'])
})

test('a list that the layout does not fill takes what the data model on the device has', async () => {
  // Rows without an id or without a value are left out, words lose their outer blanks, and an id
  // may be a number. An empty option comes first.
  const rows = [{ id: 'K', value: ' Cold store ' }, { id: 'D' }, { value: 'Dry' }, { id: 7, value: 'Yard' }]
  await ZynStorage.setItem('STORES', JSON.stringify({ DETAILS: rows }))
  // The code is written "k" here and "K" in the store: the row is found all the same.
  const { element } = show({ source: 'STORES' }, 'k')
  await vi.waitFor(() => expect(element.querySelector('option:checked')?.textContent).toBe('Cold store'))
  expect([...element.querySelectorAll('option')].map(({ text }) => text)).toEqual(['', 'Cold store', 'Yard'])
})

test('a script of the page sets a value and lets the field lose the focus', () => {
  const { told, input } = show(number, '24')
  // Setting a value from a script fires no input event, so the field has to notice "30" when it is
  // left.
  input().value = '30'
  input().focus()
  input().blur()
  expect(told).toEqual([['24', '30']])
})

test.each([
  ['in a record that is viewed', {}, true],
  ['that is never edited', { protect: '32766' }, false],
])('nothing can be entered in a field %s', async (_, column, isViewed) => {
  const { told, element, input, leave } = show({ required: '1', ...column }, '', isViewed)
  input().focus()
  await userEvent.keyboard('x')
  leave()
  // The field is required and empty, yet not marked: done() returns for a locked field before it
  // looks for a fault.
  expect([input().value, told, element.classList.contains('error')]).toEqual(['', [], false])
})
