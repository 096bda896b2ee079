/*
 * Checks how the rows of a record survive typing, deletion, answers of the server and proposals,
 * mostly by writing them out as XML and reading that again. Each test starts from an order in edit
 * mode with two booked lines and a new one. What counts for a row is its key, its update flag and
 * its mark of change.
 */
import { beforeEach, expect, test } from 'vitest'
import { readDetails } from '../../../../wire/records/detailXml.ts'
import { createEditor } from '../../createEditor.ts'
import type { Editor } from '../../Editor.ts'
import { ZynTransEditor } from '../../ZynTransEditor.ts'
import { enterRows } from './enterRows.ts'
import { takeRows } from './takeRows.ts'

/**
 * A line without a key is new and gets the flag A, one with a key E.
 */
const line = (domID: string, dbID: string, quantity: string): string =>
  `<Detail2 domID="${domID}" dbID="${dbID}"><attribute updateFlag="${dbID ? 'E' : 'A'}"/><qty>${quantity}</qty></Detail2>`
const record = `<Root><Detail1 domID="1" dbID="SO1"><attribute updateFlag="E"/><city>Metz</city></Detail1>
  ${line('1', 'SO1:1', '5')}${line('2', 'SO1:2', '7')}${line('3', '', '9')}<Detail10 domID="1" dbID="SO1:x"><note>ten</note></Detail10></Root>`

let editor: Editor
beforeEach(() => {
  const object = { name: 'order', type: 'T', title: 'Orders', id: '1' }
  const page = { left: new AbortController().signal, refresh() {}, back() {} }
  editor = createEditor({ object, mode: 'E', keys: 'SO1:', preset: {}, offline: false }, ZynTransEditor, page)
  editor.details.forms = ['1', '2', '3', '10'].map((no) => ({ no, scrFlag: 'T' }) as (typeof editor.details.forms)[number])
  editor.rows.saveAllFormDataMap(record)
})
/**
 * Puts a row into one string: id, key, quantity, flag, mark of change. Empty parts keep their
 * blanks, so "3  9 A Y" has no key and "1 SO1:1 5 E " no change.
 */
const rows = (xml: string, form: number) =>
  readDetails(`<Root>${xml}</Root>`, form).map(({ domID, attributes, fields }) => {
    const attribute = fields.get('ATTRIBUTE_NODE')?.attributes ?? {}
    return [domID, attributes.dbID, fields.get('qty')?.value, attribute.updateFlag, attribute.IS_CHANGE ?? ''].join(' ')
  })

test('each form has the rows of exactly its own name', () => {
  // The name Detail10 begins with Detail1, so matching by prefix would give form 1 two rows.
  expect([1, 2, 3, 10].map((form) => editor.rows.of(form).length)).toEqual([1, 3, 0, 1])
})

test('what was entered goes row by row; rows of the server that nobody touched stay as they came', () => {
  editor.model.type('Detail2.2.qty', '70')
  // There is no row 4 yet; typing into it makes one, which is new to the server.
  editor.model.type('Detail2.4.qty', '1')
  expect(rows(editor.rows.allDetails(), 2)).toEqual(['1 SO1:1 5 E ', '2 SO1:2 70 E Y', '3  9 A Y', '4  1 A Y'])
})

test('a row keeps its id, however a reply or a script writes it', () => {
  // "002" means row 2. Taken literally it would add a fourth row and leave the 7 in place.
  editor.model.loadDetailXml(2, '<Root><Detail2 domID="002"><qty>70</qty></Detail2></Root>')
  expect(rows(editor.rows.allDetails(), 2)).toEqual(['1 SO1:1 5 E ', '2 SO1:2 70 E Y', '3  9 A Y'])
})

test('a deleted row goes to the server as such, and not into the summary; one that is not there yet goes without a trace', () => {
  editor.rows.remove(2, '2')
  editor.rows.remove(2, '3')
  expect(rows(editor.rows.allDetails(), 2)).toEqual(['1 SO1:1 5 E ', '2 SO1:2 7 D Y'])
  expect(rows(editor.rows.generateAllFormXML(), 2)).toEqual(['1 SO1:1 5 E '])
  expect(editor.rows.of(2).map(({ domID }) => domID)).toEqual(['1'])
})

test.each([
  ['without it', ''],
  ['that has it like the others', '<Detail2 domID="2" dbID="SO1:2"><qty>7</qty></Detail2>'],
  ['that has it without its key', '<Detail2 domID="2"><qty>7</qty></Detail2>'],
])('a line that is to be deleted still is after an answer of its page %s; others are booked or new as before', (_, deleted) => {
  const [first, ...others] = ['1', '3', '4'].map((domID) => `<Detail2 domID="${domID}"><qty>6</qty></Detail2>`)
  editor.rows.remove(2, '2')
  // Chosen among those that are offered it has the key of what was chosen.
  editor.rows.store({ form: 2, domID: '4', attributes: { dbID: 'Oil' }, fields: new Map() })
  editor.rows.getFormData(`<Root>${first}${deleted}${others.join('')}</Root>`, 2)
  // Row 1 keeps its key and stays unmarked although the answer changed its quantity. Row 4 has a
  // key too, but that came from what was chosen, so it remains new.
  expect(rows(editor.rows.allDetails(), 2).sort()).toEqual(['1 SO1:1 6 E ', '2 SO1:2 7 D Y', '3  6 A Y', '4 Oil 6 A Y'])
})

test('the only line of a page stays out where its server begins anew, and proposes the line once more', () => {
  editor.mode = 'A'
  editor.rows.saveAllFormDataMap('<Root><Detail2 domID="1"><qty>5</qty></Detail2></Root>')
  editor.rows.remove(2, '1')
  // The same line is proposed again under the same id, and the earlier deletion has to hold
  // against it.
  editor.rows.getFormData('<Root><Detail2 domID="1"><qty>5</qty></Detail2></Root>', 2)
  expect(editor.rows.of(2)).toEqual([])
})

test('what follows from a line is asked once: a field closed by that stays so when its page comes back, but not one that the page had closed', () => {
  const come = (quantity: string, price = ''): string[] => {
    editor.rows.getFormData(`<Root><Detail2 domID="1" dbID="SO1:1"><qty>${quantity}</qty><price${price}/></Detail2></Root>`, 2)
    return (['qty', 'price'] as const).filter((name) => editor.model.get(`Detail2.1.${name}`).protect)
  }
  expect(come('5', ' protect="1"')).toEqual(['price'])
  editor.rows.get(2, '1')!.asked = ['qty']
  editor.model.take([['Detail2.1.qty', { protect: true }]])
  // "5.000 " is the same quantity as 5, so the field stays closed; 6 is another one, so the
  // closing falls away. The price had been closed by the page itself and opens as soon as the page
  // comes without that.
  expect([come('5'), come('5.000 '), come('6')]).toEqual([['qty'], ['qty'], []])
})

test('a line that is to be deleted still is after an action whose answer has it', () => {
  editor.rows.remove(2, '2')
  enterRows(editor, readDetails(line('2', 'SO1:2', '70'), 2))
  // Neither the flag nor the quantity gives way: the 70 of the answer is not taken over.
  expect(rows(editor.rows.allDetails(), 2)).toEqual(['1 SO1:1 5 E ', '2 SO1:2 7 D Y', '3  9 A Y'])
})

test('a new line that is deleted stays away, whatever the server says of it beside others; a script may put another in its place', () => {
  const answer = '<Root><Detail2 domID="1"><qty>6</qty></Detail2><Detail2 domID="3"><qty>9</qty></Detail2></Root>'
  const quantities = (): string[] => editor.rows.of(2).map(({ fields }) => fields.get('qty')!.value)
  editor.rows.remove(2, '3')
  // The field that was left by that has been checked.
  editor.model.take([['Detail2.3.qty', { error: 'Please fill this in' }]])
  // Given what was being left when the request began, the answer may not bring row 3 back. The
  // call below goes without it, as from a script, and there the row is put in again.
  takeRows(editor, 2, '1', answer, editor.model.leaving())
  expect(quantities()).toEqual(['6', '7'])
  takeRows(editor, 2, '1', answer)
  expect(quantities()).toEqual(['6', '7', '9'])
})

test.each([
  ['as it was', 'Metz', ['Detail1.1.cust_code']],
  ['mended', 'Nancy', []],
])('a code whose list could not be had is still to be looked at when its page comes back %s', (_, city, unmatched) => {
  editor.model.type('Detail1.1.cust_code', 'C2')
  // The code is C2 but the last match was for C1, so it is still open. The same city leaves it so;
  // another city shows that the page has dealt with the code.
  editor.model.noteMatch('Detail1.1.cust_code', 'C1')
  editor.rows.getFormData(`<Root><Detail1 domID="1" dbID="SO1"><cust_code>C2</cust_code><city>${city}</city></Detail1></Root>`, 1)
  expect(editor.model.unmatched()).toEqual(unmatched)
})

test('a new record that follows an edited one is new for the server, too', () => {
  editor.mode = 'A'
  // The keys and flags of the order loaded before must not carry over to this row, though it has
  // the same id as one of its lines.
  editor.rows.saveAllFormDataMap('<Root><Detail2 domID="1"><qty>5</qty></Detail2></Root>')
  expect(rows(editor.rows.allDetails(), 2)).toEqual(['1  5 A Y'])
})

test('for another customer other rows are proposed; what its user has touched, or the record had, stays', () => {
  const propose = (form: number, quantity: string): string[] => {
    editor.rows.takeDefaultRows(form, `<Root><Detail${form} domID="1"><qty>${quantity}</qty></Detail${form}></Root>`)
    return editor.rows.of(form).map(({ fields }) => fields.get('qty')!.value)
  }
  // Form 3 had no rows, so 6 replaces the proposed 5. Form 2 has lines of the record, so the
  // proposed 1 is ignored.
  expect([propose(3, '5'), propose(3, '6'), propose(2, '1')]).toEqual([['5'], ['6'], ['5', '7', '9']])
  editor.model.take([['Detail3.1.price', { value: '10' }]])
  // The same proposal once more changes nothing, so the price that was worked out since then
  // stays.
  propose(3, '6')
  expect(editor.model.get('Detail3.1.price').value).toBe('10')
  editor.model.type('Detail3.1.qty', '7')
  expect(propose(3, '8')).toEqual(['7'])
})
