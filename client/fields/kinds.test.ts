/*
 * Drives the kinds of fields in a real browser as a user would, one field shown per test, and
 * compares what the form is told with what stands on the screen. The helper hands back the element
 * and model along with two logs: told holds pairs of the value before and after, changed holds the
 * ids that were reported. Both logs grow through a test, so it compares the whole log or skips
 * what it has already seen. Tests that need server answers enter first and order a failure before
 * the step that meets it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { showField as show } from '../../tools/showField.ts'
import { writeOptions } from '../../wire/details/formMetadata.ts'
import { session } from '../core/session.ts'
import type { FieldId } from '../objects/record/fieldKey.ts'
import { addKinds } from './kinds.ts'

/**
 * Ids of inner inputs are built on this one: a range adds ".to", and a table puts row and column
 * in place of the "x", as in "Detail1.1.2.qty".
 */
const id: FieldId = 'Detail1.1.x'
/**
 * The words come first and the code second: a user sees "Own lorry", the value holds "L".
 */
const options = writeOptions([
  ['Own lorry', 'L'],
  ['Parcel', 'P'],
])

beforeEach(() => {
  openStartPage()
  // The picker speaks in ISO days, so the expected "05-Jan-2027" for "2027-01-05" depends on this
  // format.
  session.server.applDateTime = 'dd-MMM-yyyy'
  session.server.applDateTimeFormat = 'dd-MMM-yyyy HH:mm:ss'
})

test('a kind of another room is asked before those that fit every field', () => {
  // An added kind can't be taken out again, so it stays for the tests below; its own format keeps
  // it away from their fields.
  addKinds([{ name: 'bell', fits: ({ format }) => format === '[bell]', draw: (_, { value }) => `${value}!` }])
  expect(show({ format: '[bell]', type: 'decimal' }, 'Ding').element.textContent).toContain('Ding!')
})

test('of a range of dates the second picker begins with the first day, and only both together are told', async () => {
  const { told, element } = show({ format: '[daterange]' }, '')
  // The picker is held in a variable because a change may take it out of the element, and its
  // lower limit is still read afterwards.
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
  // Column properties are lists in the same order, split by "|", and so are the cells under each
  // row number. Keys that are neither, such as the note, must survive an edit.
  const { model, element } = show({ format: '[rows]' }, JSON.stringify({ ...columns, 1: '12|B-4', note: 'of the server' }))
  const cell = (row: number, name: string): HTMLInputElement => document.getElementById(`Detail1.1.${row}.${name}`) as HTMLInputElement
  element.querySelector<HTMLElement>('.add')!.click()
  expect(document.activeElement).toBe(cell(2, 'qty'))
  await userEvent.keyboard('71250')
  cell(2, 'batch').focus()
  await userEvent.keyboard('B|"9')
  cell(2, 'qty').focus()
  // A "|" would shift the cells behind it, so it is reported as an error while the typed text
  // stays to be corrected. The quote is harmless, since JSON escapes it.
  expect([cell(2, 'batch').value, model.get(id).error]).toEqual(['B|"9', 'Batch: No "|" here'])
  await userEvent.fill(cell(2, 'batch'), 'B "9')
  expect(JSON.parse(model.get(id).value)).toEqual({ ...columns, 1: '12|B-4', 2: '71250|B "9', note: 'of the server' })
  element.querySelector<HTMLElement>('.customInputEditor .button')!.click()
  // Removing the first row doesn't renumber the others: row 2 keeps its number and its ids.
  expect([cell(1, 'qty'), cell(2, 'qty').value]).toEqual([null, '71250'])
})

test('a small table without a value has the standard columns, and each changed cell is told of when it is left', async () => {
  const { changed, element, leave } = show({ format: '[rows]' }, '')
  const [stock, batch, expiry] = element.querySelectorAll('input')
  expect([stock!.name, batch!.name, expiry!.readOnly]).toEqual(['stock', 'stock_info', true])
  stock!.focus()
  await userEvent.keyboard('1x')
  batch!.focus()
  // "1x" is no number: it stays in the cell after leaving, and nothing is reported.
  expect([stock!.value, changed]).toEqual(['1x', []])
  stock!.focus()
  // Backspace leaves "1", then ",5" makes "1,5", which is read with a decimal comma and stands as
  // "1.5" once the cell is left.
  await userEvent.keyboard('{Backspace},5')
  batch!.focus()
  expect(stock!.value).toBe('1.5')
  leave()
  expect(changed).toEqual(['Detail1.1.1.stock', id])
  // On a phone the press on its button leaves the focus in the cell.
  batch!.focus()
  await userEvent.keyboard('B-4')
  element.querySelector<HTMLElement>('.customInputEditor .button')!.click()
  // The first two entries are from the edit above. Removing the row reports the field alone, and
  // the field isn't marked as filled, because its own user made the change.
  expect([changed.slice(2), element.querySelectorAll('.customInputEditor').length, element.matches('.filled')]).toEqual([[id], 0, false])
})

test('a document goes to the server at once, and its name there is the value; a file that is none leaves the old one', async () => {
  await enter('DEMO')
  const { told, element } = show({ format: '[upload]' }, 'old.pdf', false, { object: 'visit', editorId: '7', keys: '', mode: 'A' })
  const choose = (content: string, name: string): void => {
    // A script can't write a path into a file input; a DataTransfer is the way to give it a list
    // of files.
    const files = new DataTransfer()
    files.items.add(new File([content], name))
    const input = element.querySelector<HTMLInputElement>('[type="file"]')!
    input.files = files.files
    input.dispatchEvent(new Event('change'))
  }
  const dialog = page.getByRole('alertdialog')
  // An empty file is turned down with a message, whatever its name says.
  choose('', 'menu.pdf')
  await expect.element(dialog).toHaveTextContent('not recognised')
  await dialog.getByText('OK').click()
  await letFail({ what: 'error page', action: 'UPLOAD_DOCUMENT' })
  choose('x', 'menu.pdf')
  await dialog.getByText('OK').click()
  expect(told).toEqual([])
  choose('x', 'menu card.pdf')
  // The name comes from the server's answer, with "_" for the space, so it must be waited for.
  await vi.waitFor(() => expect(told).toEqual([['old.pdf', 'menu_card.pdf']]))
})

test('without a network nobody looks for a document that can not leave', async () => {
  const away = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const { element } = show({ format: '[upload]' }, '', false, { object: 'visit', editorId: '7', keys: '', mode: 'A' })
  expect(element.textContent).toContain('Needs a network')
  // Without cancelable, preventDefault would have no effect and defaultPrevented would stay false.
  const tap = new MouseEvent('click', { cancelable: true })
  element.querySelector('[type="file"]')!.dispatchEvent(tap)
  expect(tap.defaultPrevented).toBe(true)
  await page.getByRole('alertdialog').getByText('OK').click()
  away.mockRestore()
  // Restoring the property fires nothing by itself; the field is drawn again on this event.
  dispatchEvent(new Event('online'))
  expect(element.textContent).toContain('Choose a document')
})

test('the answers to a question: one of them is correct, and empty rows are none', async () => {
  const { told, element, leave, model } = show({ format: '[answers]' }, '')
  element.querySelector<HTMLElement>('.answer')!.focus()
  await userEvent.keyboard('Yes')
  // Two rows are added but only the first gets text, so the third row is still empty when the
  // field is left and must be absent from the value.
  for (const typed of ['No', '']) {
    element.querySelector<HTMLElement>('.add')!.click()
    if (typed) await userEvent.keyboard(typed)
  }
  const marks = element.querySelectorAll<HTMLElement>('[type="radio"]')
  marks[0]!.click()
  marks[1]!.click()
  // A click made by a script doesn't move the focus, so it is set here before the field is left.
  marks[1]!.focus()
  leave()
  const answers = [
    { ANSW_TEXT: 'Yes', IS_CORRECT_ANSW: 'N' },
    { ANSW_TEXT: 'No', IS_CORRECT_ANSW: 'Y' },
  ]
  expect(told).toEqual([['', JSON.stringify(answers)]])
  // The button goes with its row, and keys go on from the next one.
  await userEvent.click(page.getByRole('button', { name: 'Remove No' }))
  // "No" was the correct answer; what remains is "Yes", marked "N", so the check fails.
  await expect.poll(() => model.get(id).error).toBe('Please select atleast one correct answer')
  expect(document.activeElement?.textContent?.trim()).toBe('Add')
})

test('a part of a hundred that nobody has given is none, until the scale is touched where it stands', async () => {
  const { told, element } = show({ format: '[percentage]', required: '1' }, '')
  const scale = element.querySelector<HTMLInputElement>('.knob')!
  expect(scale.matches('.unset')).toBe(true)
  // A press that doesn't move the knob fires no input event, so the release itself must turn the
  // missing value into "0".
  scale.dispatchEvent(new PointerEvent('pointerup'))
  expect([told, scale.matches('.unset')]).toEqual([[['', '0']], false])
})

test('a second touch takes a rating back', () => {
  const { told, element } = show({ format: '[rating,5]' }, '')
  // Stars count from 1 and inputs from 0. The third touch repeats 4 and gives "0"; the fourth sets
  // 4 again.
  for (const star of [3, 4, 4, 4]) element.querySelectorAll<HTMLElement>('label input')[star - 1]!.click()
  expect(told.map(([, after]) => after)).toEqual(['3', '4', '0', '4'])
})

test('a list whose values didn’t come has them as soon as its user comes back to it', async () => {
  await enter('DEMO')
  await letFail({ what: 'status 500', path: 'SCOPE_DATA' })
  const { input, leave } = show({ source: 'price_lists' }, '')
  await page.getByRole('alertdialog').getByRole('button').click()
  leave()
  input().focus()
  // Coming back to the input is what asks for the list again after the failed request.
  await expect.poll(() => input().querySelectorAll('option').length).toBeGreaterThan(1)
})

test('several values are suggested in words and kept by their codes', async () => {
  const { told, element, input } = show({ format: '[multiInput]', values: options }, 'P')
  input().focus()
  await userEvent.keyboard('{ArrowDown}')
  await vi.waitFor(() => expect(document.querySelectorAll('[role="option"]')).toHaveLength(2))
  await userEvent.keyboard('own')
  await vi.waitFor(() => expect(document.querySelector('[role="option"]')?.textContent).toBe('Own lorry'))
  await userEvent.keyboard('{ArrowDown}{Enter}')
  // The new code goes behind those already there, not into the order of the options.
  expect(told).toEqual([['P', 'P,L']])
  expect(element.querySelector('.token-input-list')!.textContent).toMatch(/Parcel\s*Own lorry/)
  expect(input().value).toBe('')
  await userEvent.fill(input(), 'Ferry, own LORRY, Train') // from the clipboard
  // Each pasted part is told by itself. "own LORRY" matches in any case and is already there as
  // "L", so it isn't added twice; unknown words are kept as they are.
  expect(told.at(-1)).toEqual(['P,L,Ferry', 'P,L,Ferry,Train'])
})
