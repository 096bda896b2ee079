/*
 * Sends the owning row to the server with recalculation switched on, takes over the rows that come
 * back and switches it off again. Entered taxes are put into the row before the request; after the
 * reply the tax rows are filled anew from it and the form is shown again.
 */
import { isOnline } from '../../../bridges/phone/network.ts'
import { confirmRow } from '../../../wire/records/confirmRows.ts'
import { detailParameters, writeDetail } from '../../../wire/records/detailXml.ts'
import { setRecalculated, taxField, taxForm } from '../../../wire/records/taxes.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { text as objects } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import { showTableFormPage } from '../place/showForm.ts'
import { leaveToPhone } from '../requests/leaveToPhone.ts'
import { editedForm } from '../requests/requests.ts'
import { settleAnswer } from '../requests/settleAnswer.ts'
import { takeRows } from '../rows/store/takeRows.ts'
import { keepTaxes, takeTaxes, taxesOfRow, taxFieldOf } from './taxesOfRow.ts'

/** Has the server reckon the taxes of a row once, and leaves it at that: the next change of the row doesn't touch them. */
export async function onRecalculate(editor: Editor): Promise<void> {
  const { taxed, rows, entry, left, model } = editor
  if (!taxed) return
  if (leaveToPhone(editor) || !isOnline()) return ZynAlert.showAlert(objects.networkRequired)
  keepTaxes(editor)
  const { formNo, domID } = taxed.row
  const row = rows.get(formNo, domID)!
  const taxes = { value: '', attributes: {}, xml: setRecalculated(taxesOfRow(editor, formNo, domID), true) }
  // The flag goes on in a copy, so a request that fails or is left doesn't switch on recalculation
  // in the stored row.
  const asked = { ...row, fields: new Map([...row.fields, [taxField, taxes]]) }
  const key = row.fields.get(editor.details.getFormDetails(formNo)?.parentKeyCol ?? '')?.value ?? ''
  const request = {
    ...editedForm(editor, formNo),
    domID,
    key,
    fields: detailParameters([asked]),
    detail: writeDetail(asked, entry.object.name),
  }
  const since = model.leaving()
  const reply = await settleAnswer(editor, confirmRow, await ask(confirmRow, request, { signal: left }), row)
  if (reply?.kind !== 'rows' || left.aborted) return
  takeRows(editor, formNo, domID, reply.xml, since)
  // The XML is read again here: by now it is the server's, and `taxes` still has the amounts from
  // before.
  model.putElements(taxFieldOf(taxed.row), setRecalculated(taxesOfRow(editor, formNo, domID), false))
  // Until this the tax rows are those from before the reply, so it precedes the drawing.
  takeTaxes(editor, taxed.row)
  showTableFormPage(editor, taxForm)
}
