import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { showField as show } from '../../tools/showField.ts'
import { writeOptions } from '../../wire/details/formMetadata.ts'
import { session } from '../core/session.ts'
import { ZynStorage } from '../core/storage/ZynStorage.ts'
import type { FieldId } from '../objects/record/fieldKey.ts'
import { addKinds } from './kinds.ts'
import { focusToNextWidget } from './layout/focusToNextWidget.ts'

const id: FieldId = 'Detail1.1.x'
const options = writeOptions([
  ['Own lorry', 'L'],
  ['Parcel', 'P'],
])
const number = { type: 'decimal' }
const price = { type: 'decimal', precision: '2' }
const date = { type: 'java.util.Date' }

beforeEach(() => {
  openStartPage()
  session.server.applDateTime = 'dd-MMM-yyyy'
  session.server.applDateTimeFormat = 'dd-MMM-yyyy HH:mm:ss'
})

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
  ['a date with its time', { format: '[datetime]' }, '', '05-Jan-2027 9:30:00', '05-Jan-2027 09:30:00'],
  ['a date with its time', { format: '[datetime]' }, '', '07-Jan-2027 09:05', '07-Jan-2027 09:05:00'],
  ['a time', { format: '[time]' }, '', '9:05', '09:05'],
  ['a time', { format: '[time]' }, '', '9:05:30', '09:05'],
  ['a part of a hundred', { format: '[percentage]' }, '0', '35', '35'],
  ['several values', { format: '[multiInput]' }, 'Bio', 'bio,Halal,Kosher', 'Bio,Halal,Kosher'],
  ['a text', { length: '8' }, 'Ring', ' at <b>', 'Ring at '],
])('%s %o: after "%s" the user types "%s"', async (_, column, before, typed, kept) => {
  const { model, told, input, leave } = show(column as Record<string, string>, before)
  input().focus()
  input().setSelectionRange(99, 99)
  await userEvent.keyboard(typed)
  leave()
  expect(model.get(id).value).toBe(kept)
  expect(told.map(([, after]) => after).at(-1)).toBe(kept === before ? undefined : kept)
})

test.each([
  ['an empty field', { required: '1' }, '', 'Please fill this in'],
  ['no date', date, '31-Feb-2027', expect.stringContaining('Please enter a date like')],
  ['a time in place of a date', date, '09:05', expect.stringContaining('Please enter a date like')],
  ['no number', number, '12 pieces', 'Please enter a number'],
  ['no amount', price, '1.2.3', 'Please enter a number'],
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
  model.type(id, wrong)
  leave()
  await expect.poll(() => model.get(id).error).toEqual(message)
  expect(element.textContent).toContain(model.get(id).error)
  expect(element.querySelector('[fieldid]')!.getAttribute('aria-invalid')).toBe('true')
  expect(told).toEqual([])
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

test.each([
  [number, '1.5', 'Whole numbers only'],
  [number, '-5', 'No minus here'],
  [number, '1e3', 'Please enter a number'],
  [{ ...number, length: '4' }, '12500', 'At most 4 digits'],
  [price, '7.125', 'At most 2 decimals'],
])('no other number is made of what %o refuses: "%s" stays, and is marked', async (column, typed, message) => {
  const { model, told, input, leave } = show(column, '7')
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

test('what others have written is not held against who only looks at it', () => {
  const { model, input, leave } = show({ format: '[phone]' }, 'at home')
  input().focus()
  leave()
  expect(model.get(id).error).toBe('')
})

test('what the server sends meanwhile spares what is typed, and a change is told once', async () => {
  const { model, told, input, leave } = show({}, 'Café')
  input().focus()
  const since = model.leaving()
  await userEvent.keyboard(' Grünwald')
  model.loadDetailXml(1, '<Detail1 domID="1"><x>CAFE</x></Detail1>', since)
  expect(input().value).toBe('Café Grünwald')
  leave()
  input().focus()
  leave()
  expect(told).toEqual([['Café', 'Café Grünwald']])
})

test('a value that a list does not offer any more stays until another is chosen', async () => {
  const { model, told, input } = show({ values: options }, 'T')
  expect(input().value).toBe('T')
  await userEvent.selectOptions(input(), 'Parcel')
  expect([model.get(id).value, told]).toEqual(['P', [['T', 'P']]])
  expect(document.getElementById(`${id}_Id_1`)!.textContent).toBe('Parcel')
})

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

test('a kind of another room is asked before those that fit every field', () => {
  addKinds([{ name: 'bell', fits: ({ format }) => format === '[bell]', draw: (_, { value }) => `${value}!` }])
  expect(show({ format: '[bell]', type: 'decimal' }, 'Ding').element.textContent).toContain('Ding!')
})

test('a list that is locked is a text that can be read, with its code for scripts', () => {
  const { element, input } = show({ values: options }, 'P', true)
  expect([element.querySelector<HTMLInputElement>('[readonly]')!.value, input().value]).toEqual(['Parcel', 'P'])
})

test('a list that the layout does not fill takes what the data model on the device has', async () => {
  const rows = [{ id: 'K', value: ' Cold store ' }, { id: 'D' }, { value: 'Dry' }, { id: 7, value: 'Yard' }]
  await ZynStorage.setItem('STORES', JSON.stringify({ DETAILS: rows }))
  const { element } = show({ source: 'STORES' }, 'k')
  await vi.waitFor(() => expect(element.querySelector('option:checked')?.textContent).toBe('Cold store'))
  expect([...element.querySelectorAll('option')].map(({ text }) => text)).toEqual(['', 'Cold store', 'Yard'])
})

test('a script of the page sets a value and lets the field lose the focus', () => {
  const { told, input } = show(number, '24')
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
  expect([input().value, told, element.classList.contains('error')]).toEqual(['', [], false])
})

test('of a range of dates the second picker begins with the first day, and only both together are told', async () => {
  const { told, element } = show({ format: '[daterange]' }, '')
  const pick = (end: number, day: string): string => {
    element.querySelectorAll<HTMLElement>('.picks')[end]!.click()
    const picker = element.querySelector<HTMLInputElement>('.picker')!
    picker.value = day
    picker.dispatchEvent(new Event('change'))
    return picker.min
  }
  pick(0, '2027-01-05')
  expect([told, document.activeElement?.id]).toEqual([[], `${id}.to`])
  expect(pick(1, '2027-01-09')).toBe('2027-01-05')
  expect(told).toEqual([['', '05-Jan-2027..09-Jan-2027']])
  expect([document.activeElement?.id, element.querySelector('.picker')]).toEqual([`${id}.to`, null])
})

test('the rows of a small table are filled in, added and removed, and no cell can break its row', async () => {
  const columns = { name: 'qty|batch', disp_name: 'Quantity|Batch', type: 'number|text', protect: '0|0' }
  const { model, element } = show({ format: '[rows]' }, JSON.stringify({ ...columns, 1: '12|B-4', note: 'of the server' }))
  const cell = (row: number, name: string): HTMLInputElement => document.getElementById(`Detail1.1.${row}.${name}`) as HTMLInputElement
  element.querySelector<HTMLElement>('.add')!.click()
  expect(document.activeElement).toBe(cell(2, 'qty'))
  await userEvent.keyboard('71250')
  cell(2, 'batch').focus()
  await userEvent.keyboard('B|"9')
  cell(2, 'qty').focus()
  expect([cell(2, 'batch').value, model.get(id).error]).toEqual(['B|"9', 'Batch: No "|" here'])
  await userEvent.fill(cell(2, 'batch'), 'B "9')
  expect(JSON.parse(model.get(id).value)).toEqual({ ...columns, 1: '12|B-4', 2: '71250|B "9', note: 'of the server' })
  element.querySelector<HTMLElement>('.customInputEditor .button')!.click()
  expect([cell(1, 'qty'), cell(2, 'qty').value]).toEqual([null, '71250'])
})

test('a small table without a value has the standard columns, and each changed cell is told of when it is left', async () => {
  const { changed, element, leave } = show({ format: '[rows]' }, '')
  const [stock, batch, expiry] = element.querySelectorAll('input')
  expect([stock!.name, batch!.name, expiry!.readOnly]).toEqual(['stock', 'stock_info', true])
  stock!.focus()
  await userEvent.keyboard('1x')
  batch!.focus()
  expect([stock!.value, changed]).toEqual(['1x', []])
  stock!.focus()
  await userEvent.keyboard('{Backspace},5')
  batch!.focus()
  expect(stock!.value).toBe('1.5')
  leave()
  expect(changed).toEqual(['Detail1.1.1.stock', id])
  // On a phone the press on its button leaves the focus in the cell.
  batch!.focus()
  await userEvent.keyboard('B-4')
  element.querySelector<HTMLElement>('.customInputEditor .button')!.click()
  expect([changed.slice(2), element.querySelectorAll('.customInputEditor').length, element.matches('.filled')]).toEqual([[id], 0, false])
})

test('a document goes to the server at once, and its name there is the value; a file that is none leaves the old one', async () => {
  await enter('DEMO')
  const { told, element } = show({ format: '[upload]' }, 'old.pdf', false, { object: 'visit', editorId: '7', keys: '', mode: 'A' })
  const choose = (content: string, name: string): void => {
    const files = new DataTransfer()
    files.items.add(new File([content], name))
    const input = element.querySelector<HTMLInputElement>('[type="file"]')!
    input.files = files.files
    input.dispatchEvent(new Event('change'))
  }
  const dialog = page.getByRole('alertdialog')
  choose('', 'menu.pdf')
  await expect.element(dialog).toHaveTextContent('not recognised')
  await dialog.getByText('OK').click()
  await letFail({ what: 'error page', action: 'UPLOAD_DOCUMENT' })
  choose('x', 'menu.pdf')
  await dialog.getByText('OK').click()
  expect(told).toEqual([])
  choose('x', 'menu card.pdf')
  await vi.waitFor(() => expect(told).toEqual([['old.pdf', 'menu_card.pdf']]))
})

test('the answers to a question: one of them is correct, and empty rows are none', async () => {
  const { told, element, leave } = show({ format: '[answers]' }, '')
  element.querySelector<HTMLElement>('.answer')!.focus()
  await userEvent.keyboard('Yes')
  for (const typed of ['No', '']) {
    element.querySelector<HTMLElement>('.add')!.click()
    if (typed) await userEvent.keyboard(typed)
  }
  const marks = element.querySelectorAll<HTMLElement>('[type="radio"]')
  marks[0]!.click()
  marks[1]!.click()
  marks[1]!.focus()
  leave()
  const answers = [
    { ANSW_TEXT: 'Yes', IS_CORRECT_ANSW: 'N' },
    { ANSW_TEXT: 'No', IS_CORRECT_ANSW: 'Y' },
  ]
  expect(told).toEqual([['', JSON.stringify(answers)]])
})

test('a part of a hundred that nobody has given is none, until the scale is touched where it stands', async () => {
  const { told, element } = show({ format: '[percentage]', required: '1' }, '')
  const scale = element.querySelector<HTMLInputElement>('.knob')!
  expect(scale.matches('.unset')).toBe(true)
  scale.click()
  expect([told, scale.matches('.unset')]).toEqual([[['', '0']], false])
})

test('a second touch takes a rating back', () => {
  const { told, element } = show({ format: '[rating,5]' }, '')
  for (const star of [3, 4, 4, 4]) element.querySelectorAll<HTMLElement>('label input')[star - 1]!.click()
  expect(told.map(([, after]) => after)).toEqual(['3', '4', '0', '4'])
})

test('several values are suggested in words and kept by their codes', async () => {
  const { told, element, input } = show({ format: '[multiInput]', values: options }, 'P')
  input().focus()
  await userEvent.keyboard('{ArrowDown}')
  await vi.waitFor(() => expect(document.querySelectorAll('[role="option"]')).toHaveLength(2))
  await userEvent.keyboard('own')
  await vi.waitFor(() => expect(document.querySelector('[role="option"]')?.textContent).toBe('Own lorry'))
  await userEvent.keyboard('{ArrowDown}{Enter}')
  expect(told).toEqual([['P', 'P,L']])
  expect(element.querySelector('.token-input-list')!.textContent).toMatch(/Parcel\s*Own lorry/)
  expect(input().value).toBe('')
  await userEvent.fill(input(), 'Ferry, L, Train') // from the clipboard
  expect(told.at(-1)).toEqual(['P,L,Ferry', 'P,L,Ferry,Train'])
})
