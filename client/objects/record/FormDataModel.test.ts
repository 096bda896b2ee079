/*
 * Drives the record model through its public calls and checks what it writes back, shows and
 * counts. Before a test runs, a fresh model is loaded with forms 1, 10 and 2, so edits from one
 * test don't reach the next. Most of the checks read the written XML back into rows, or look at
 * single fields by key.
 */
import { beforeEach, expect, test } from 'vitest'
import { readDetails } from '../../../wire/records/detailXml.ts'
import { type Field, FormDataModel } from './FormDataModel.ts'

let model: FormDataModel
beforeEach(() => {
  model = new FormDataModel()
  model.loadDetailXml(1, '<Root><Detail1 domID="001"><cust_code>C1</cust_code></Detail1></Root>')
  model.loadDetailXml(10, '<Root><Detail10 domID="1"><note>ten</note></Detail10></Root>')
  // Loaded last on purpose: a load leaves its last row current, here row 2 of form 2, and the
  // calls below that name no row rely on that.
  model.loadDetailXml(
    2,
    '<Root><Detail2 domID="1"><qty protect="Y">5</qty></Detail2><Detail2 domID="2"><qty visible="N">7</qty></Detail2></Root>',
  )
})
/**
 * Reduces rows to id and values, so a changed flag such as `protect` doesn't show in these
 * comparisons.
 */
const rowsOf = (form: number) =>
  readDetails(`<Root>${model.getEditorXMLFromMap('order', form)}</Root>`, form).map(({ domID, fields }) => [
    domID,
    ...[...fields].map(([name, { value }]) => `${name}=${value}`),
  ])

test('forms live side by side: rows keep their order, and each goes back under the id that the server gave it', () => {
  model.type('Detail2.1.price', '9.50')
  model.setFieldValue('Detail002.002.qty', '8')
  model.type('Detail1.1.cust_code', 'C2')
  expect(rowsOf(2)).toEqual([
    ['1', 'qty=5', 'price=9.50'],
    ['2', 'qty=8'],
  ])
  expect(rowsOf(1)).toEqual([['001', 'cust_code=C2']])
  expect(model.getHeaderValue('Detail001.001.cust_code')).toBe('C2')
  expect([model.getFieldValue('Detail2.1.qty~protect~'), model.getFieldValue('Detail2.3.qty')]).toEqual(['Y', null])
  expect(model.buildRowMap()).toEqual({ domID: '2', qty: '8' })
  expect(readDetails(model.getWizardDetailXml('order', 2), 2).map(({ domID }) => domID)).toEqual(['2'])
  expect(model.getFormParamString()).toBe('Detail2_SEP1_1_SEP1_qty=5&Detail2_SEP1_1_SEP1_price=9.50&Detail2_SEP1_2_SEP1_qty=8')
})

test('a late reply changes what it is about, but not what was typed since it was asked for', () => {
  model.type('Detail2.1.qty', '6')
  // Only entries later than this moment are spared. If typing "6" makes the counter 1, `since` is
  // 1 and "70" gets 2: the reply replaces the first and leaves the second.
  const since = model.leaving()
  model.type('Detail2.2.qty', '70')
  const reply = '<Detail2 domID="1"><qty>6.00</qty></Detail2><Detail2 domID="2"><qty protect="1">7.00</qty></Detail2>'
  model.loadDetailXml(2, reply, since)
  expect(model.get('Detail2.1.qty')).toMatchObject({ value: '6.00', protect: true })
  // Flags are merged even where the value is spared: `protect` comes from the reply, `visible`
  // from the first load.
  expect(model.get('Detail2.2.qty')).toEqual({ value: '70', protect: true, visible: false, error: '' })
  model.loadDetailXml(2, reply)
  expect(model.get('Detail2.2.qty').value).toBe('7.00')
  // A field named by a whole key goes to that row instead. Form 10 has no row 2, so "none" is
  // dropped rather than creating one.
  model.loadDetailXml(2, '<Detail2 domID="1"><Detail10.1.note>13</Detail10.1.note><Detail10.2.note>none</Detail10.2.note></Detail2>')
  expect([rowsOf(10), rowsOf(2)[0]]).toEqual([[['1', 'note=13']], ['1', 'qty=6.00']])
})

test('a field is drawn when something else is to be shown of it, until its page is left', () => {
  const page = new AbortController()
  const drawn: Partial<Field>[] = []
  model.watch('Detail2.1.qty', ({ value, visible, error }) => drawn.push({ value, visible, error }), page.signal)
  // Equals the loaded value, so nothing is drawn.
  model.type('Detail2.1.qty', '5')
  model.type('Detail2.2.qty', '1')
  model.take([['Detail002.1.qty', { visible: false, error: 'Too many' }]])
  model.clear(2)
  page.abort()
  model.type('Detail2.1.qty', '9')
  expect(drawn).toEqual([
    { value: '5', visible: false, error: 'Too many' },
    { value: '', visible: true, error: '' },
  ])
})

test('scripts join several values by a sign that stays what it is in any other text', () => {
  model = new FormDataModel(undefined, (form, field) => form === 2 && field === 'sizes')
  model.setFieldValue('Detail2.1.sizes', 'S~~M')
  model.setFieldValue('Detail2.1.note', 'at 7~~8')
  expect(rowsOf(2)).toEqual([['1', 'sizes=S,M', 'note=at 7~~8']])
})

test('rows that are to be deleted do not count', () => {
  // Of three rows only the one flagged "d" is left out, which gives 2; form 4 was never loaded and
  // gives 0.
  model.loadDetailXml(
    3,
    '<Root><Detail3><attribute updateFlag="d"/></Detail3><Detail3><attribute updateFlag="E"/></Detail3><Detail3/></Root>',
  )
  expect([3, 4].map((form) => model.getDetailCount(form))).toEqual([2, 0])
})
