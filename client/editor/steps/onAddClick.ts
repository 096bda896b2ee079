import { readDetails } from '../../../wire/records/detailXml.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import type { Editor } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { checkForm } from '../place/checkForm.ts'
import { showFreeFormPage } from '../place/showForm.ts'
import { askRows, editedForm } from '../requests/requests.ts'
import { settleRefusal } from '../requests/settleRefusal.ts'
import { getLastDomId } from '../rows/getLastDomId.ts'
import { giveOwnKey } from '../rows/giveOwnKey.ts'
import { keepForm, storeRow } from '../rows/storedForms.ts'
import { text } from '../texts.ts'

/** Asks the server for another row of a form, and opens it. */
export async function onAddClick(editor: Editor, { form = editor.formNo }: Pick<Press, 'form'> = {}): Promise<void> {
  if (!checkForm(editor)) return
  keepForm(editor)
  const { left, subFormRows } = editor
  const [parentKeyCol, parent = ''] = [subFormRows.parentKeyCol(form), subFormRows.parentIn(form, editor.place)]
  const domID = getLastDomId(editor, form)
  const request = { ...editedForm(editor, form), mode: 'A' as const, domID }
  const answer = await askRows(editor, request, { step: 'add', form, row: domID, parent })
  if (left.aborted) return
  if (answer.kind === 'refused') await settleRefusal(editor, answer)
  if (answer.kind === 'failed') await ZynAlert.showAlert(answer.message)
  if (answer.kind !== 'reply') return
  const [row] = answer.reply.kind === 'rows' ? readDetails(answer.reply.xml, form) : []
  if (!row) return ZynAlert.showAlert(text.noNewRow)
  if (parentKeyCol) row.fields.set(parentKeyCol, { attributes: {}, ...row.fields.get(parentKeyCol), value: parent })
  giveOwnKey(editor, row)
  // One that was kept on the phone has the id that it was first asked for with.
  storeRow(editor, { ...row, domID })
  showFreeFormPage(editor, form, domID, true)
  editor.isChanged = true
}
