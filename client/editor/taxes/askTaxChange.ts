/*
 * Asks the server what follows from a change in one tax field. The tax doesn't travel as a row of
 * its own: the request names the row that owns it by form and domID, and the tax only by its line
 * number and field.
 */
import { detailParameters } from '../../../wire/records/detailXml.ts'
import type { FormRows } from '../../../wire/records/formRows.ts'
import { taxForm, taxItemChange } from '../../../wire/records/taxes.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { keepTaxes } from './taxesOfRow.ts'

/** Tells the server of a tax that has changed, with the row to which it belongs. */
export async function askTaxChange(editor: Editor, id: FieldId): Promise<Answer<FormRows>> {
  const { entry, editorId, mode, left, model, rows, taxed } = editor
  const { domID, field } = readFieldKey(id)
  if (!taxed) return { kind: 'not sent', why: 'aborted' }
  // Has to come before the request is built: `fields` is read from the owner's row, which holds
  // the new entry only after this.
  keepTaxes(editor)
  const { formNo: form, domID: owner } = taxed.row
  const object = entry.object.name
  const request = {
    object,
    form,
    editorId,
    mode,
    field,
    domID: owner,
    line: model.get(`Detail${taxForm}.${domID}.line_no__tax`).value,
    fields: detailParameters([rows.get(form, owner)!]),
    detail: model.getWizardDetailXml(object, form, owner),
  }
  // The user goes on typing meanwhile.
  return ask(taxItemChange, request, { busy: false, signal: left })
}
