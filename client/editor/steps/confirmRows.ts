import { isOnline } from '../../../bridges/phone/network.ts'
import type { Exchange } from '../../../wire/exchange.ts'
import { confirmRows as confirmList, confirmRow } from '../../../wire/records/confirmRows.ts'
import { detailParameters, isChosen } from '../../../wire/records/detailXml.ts'
import type { FormRows } from '../../../wire/records/formRows.ts'
import { ask } from '../../core/requests/ask.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { editedForm } from '../requests/requests.ts'
import { settleRefusal } from '../requests/settleRefusal.ts'
import { worksOffline } from '../requests/worksOffline.ts'
import { takeRows } from '../rows/takeRows.ts'

/**
 * Has the server look at what the user has changed in a row, or in a list where he chooses. False: it has something against it, and the
 * user has been led there. A server that can't be reached holds nobody up: the finish checks everything again.
 */
export async function confirmRows(editor: Editor): Promise<boolean> {
  const { place, rows, model, mode, entry, editorId } = editor
  if (mode === 'V' || !('before' in place) || !place.before) return true
  const { formNo: form, before } = place
  const isOther = ({ domID }: RecordRow): boolean => !rows.isAsBefore(before.rows, form, domID)
  const object = entry.object.name
  const write = (row: RecordRow): string => model.getWizardDetailXml(object, form, row.domID)

  if (place.kind === 'form') {
    const row = rows.get(form, place.domID)
    if (!row || !isOther(row)) return true
    const key = row.fields.get(editor.details.getFormDetails(form)?.parentKeyCol ?? '')?.value ?? ''
    const request = { ...editedForm(editor, form), domID: row.domID, key, fields: detailParameters([row]), detail: write(row) }
    return send(editor, form, confirmRow, request)
  }
  const changed = rows.choiceOf(form, place.parent).filter(isOther)
  for (const action of ['DESELECT', 'VALIDATE'] as const) {
    const details = changed.filter((row) => isChosen(row) === (action === 'VALIDATE')).map(write)
    if (details.length && !(await send(editor, form, confirmList, { object, form, editorId, action, details: details.join('') })))
      return false
  }
  return true
}

async function send<Args>(editor: Editor, form: number, exchange: Exchange<Args, FormRows>, request: Args): Promise<boolean> {
  const { model, left } = editor
  if (worksOffline(editor) || !isOnline()) return true
  const since = model.leaving()
  const answer = await ask(exchange, request, { mayGoOn: true, signal: left })
  if (left.aborted || answer.kind === 'signed out') return false
  if (answer.kind === 'refused' && !(await settleRefusal(editor, answer))) return false
  // A warning comes with the rows that apply once it is confirmed.
  const reply = answer.kind === 'reply' ? answer.reply : answer.kind === 'refused' ? exchange.read(answer.text) : undefined
  if (reply?.kind === 'rows') takeRows(editor, form, model.domID, reply.xml, since)
  return true
}
