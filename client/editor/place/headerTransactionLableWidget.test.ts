import { render } from 'lit'
import { expect, test } from 'vitest'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { FormDataModel } from '../../objects/record/FormDataModel.ts'
import type { Editor } from '../Editor.ts'
import { headerTransactionLableWidget, keyInfoHeader } from './headerTransactionLableWidget.ts'

const party = 'Party{party_code},Date{tran_date}:city'

test.each([
  ['a new record is only named so', headerTransactionLableWidget, 'A', party, 'Adding'],
  ['what is empty is left out', headerTransactionLableWidget, 'E', party, 'Editing Party : P1, Metz'],
  ['without key info the keys are told', headerTransactionLableWidget, 'V', '', 'View S1-4711'],
  ['other editors tell the record alone', keyInfoHeader, 'E', party, 'Party : P1, Metz'],
] as const)('%s', (_, draw, mode, keyInfo, expected) => {
  const model = new FormDataModel()
  const details = Object.assign(new ObjDetails('order'), { getFormDetails: () => ({ keyInfo }) })
  // The record may begin with another form, so that the header was never loaded.
  model.formXml[1] = '<Root><Detail1 domID="1"><party_code>P1</party_code><tran_date/><city>Nancy</city></Detail1></Root>'
  model.setFieldValue('Detail1.1.city', 'Metz')
  const panel = document.createElement('div')
  render(draw({ mode, details, model, formNo: 1, keys: 'S1:4711:' } as unknown as Editor), panel)
  expect(panel.textContent?.replace(/\s+/g, ' ').trim()).toBe(expected)
})
