/*
 * Draws the header of a record with both widgets and compares its text, then taps the key info to
 * see the whole text in a tooltip. Each case builds an editor without a server, from one form's
 * key info and one header row.
 */
import { render } from 'lit'
import { expect, test } from 'vitest'
import type { ObjFormDetails } from '../../../wire/details/formDetails.ts'
import { createEditor } from '../createEditor.ts'
import { ZynTransEditor } from '../ZynTransEditor.ts'
import { headerTransactionLableWidget, keyInfoHeader } from './headerTransactionLableWidget.ts'

/**
 * With the row below, Party gives "Party : P1", the empty date and the region "null" drop out, and
 * the city follows without a label.
 */
const party = 'Party{party_code},Date{tran_date}:city,region'

test.each([
  ['a new record is only named so', headerTransactionLableWidget, 'A', party, 'Adding'],
  ['what is empty is left out', headerTransactionLableWidget, 'E', party, 'Editing Party : P1, Metz'],
  ['without key info the keys are told', headerTransactionLableWidget, 'V', '', 'View S1, 4711'],
  ['other editors tell the record alone', keyInfoHeader, 'E', party, 'Party : P1, Metz'],
] as const)('%s', (_, draw, mode, keyInfo, expected) => {
  const object = { name: 'order', type: 'T', title: 'Orders', id: '1' }
  const entry = { object, mode, keys: 'S1:4711:', preset: {}, offline: false }
  const editor = createEditor(entry, ZynTransEditor, { left: new AbortController().signal, refresh() {}, back() {} })
  editor.details.forms = [{ no: '1', keyInfo } as ObjFormDetails]
  editor.rows.saveAllFormDataMap(
    '<Root><Detail1 domID="1"><party_code>P1</party_code><tran_date/><city>Nancy</city><region>null</region></Detail1></Root>',
  )
  // Changed after loading, so the header must tell the present value, not the loaded Nancy.
  editor.model.setFieldValue('Detail1.1.city', 'Metz')
  const panel = document.createElement('div')
  render(draw(editor), panel)
  expect(panel.textContent?.replace(/\s+/g, ' ').trim()).toBe(expected)
  // A new record has no such button; then nothing opens, and both texts compared next are
  // undefined.
  panel.querySelector<HTMLElement>('#keyInfoLabel')?.click()
  expect(document.getElementById('tooltip')?.textContent).toBe(panel.querySelector('#keyInfoLabel')?.textContent)
  document.body.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  expect(document.getElementById('tooltip')).toBeNull()
})
