/*
 * Asks the server for one new row and puts it into the record. What stands open must end and pass
 * its check first. The answer is then settled, given a number, tied to its parent, stored and
 * shown, in that order. Nothing is stored before a row has arrived, so giving up on the way leaves
 * no half-made row behind.
 */
import { readDetails } from '../../../wire/records/detailXml.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Editor } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { checkForm } from '../place/checkForm.ts'
import { showRow } from '../place/showForm.ts'
import { askRows, editedForm } from '../requests/requests.ts'
import { settleAnswer } from '../requests/settleAnswer.ts'
import { giveOwnKey } from '../rows/store/giveOwnKey.ts'
import { text } from '../texts.ts'
import { endInPlace } from './endInPlace.ts'

/** Asks the server for another row of a form, and opens it. */
export async function onAddClick(editor: Editor, { form = editor.formNo }: Pick<Press, 'form'> = {}): Promise<void> {
  if (!endInPlace(editor) || !checkForm(editor)) return
  const { left, subFormRows, rows } = editor
  const [parentKeyCol, parent = ''] = [subFormRows.parentKeyCol(form), subFormRows.parentIn(form, editor.place)]
  const domID = rows.getLastDomId(form)
  const request = { ...editedForm(editor, form), mode: 'A' as const, domID }
  const answer = await askRows(editor, request, { step: 'add', form, row: domID, parent }, editor.ways.newRow)
  const reply = await settleAnswer(editor, editor.ways.newRow, answer)
  if (!reply || left.aborted) return
  const [row] = reply.kind === 'rows' ? readDetails(reply.xml, form) : []
  // A reply of another kind than rows ends here too, as does one without a row.
  if (!row) return ZynAlert.showAlert(text.noNewRow)
  const { attributes, fields } = row
  // Attributes that came with the key column stay; its value gives way to the parent found before
  // the request.
  const key = { attributes: {}, ...fields.get(parentKeyCol), value: parent }
  // The server knows the row by the number that it gives. One that was kept on the phone has that of another row.
  const isKept = answer.kind === 'reply' && answer.stored
  // A number that is already taken in this form is not used either: the row then keeps the one
  // sent with the request.
  const isNamed = !isKept && attributes.domID && !rows.get(form, attributes.domID)
  const added = { ...row, domID: isNamed ? row.domID : domID, fields: parentKeyCol ? new Map([...fields, [parentKeyCol, key]]) : fields }
  rows.store(giveOwnKey(editor, added))
  showRow(editor, form, added.domID, true)
}
