import { isOnline } from '../../../bridges/phone/network.ts'
import { writeXml } from '../../../kit/texts/xml.ts'
import { readDetails } from '../../../wire/records/detailXml.ts'
import { readFormRows } from '../../../wire/records/formRows.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { callServiceHandler } from '../../objects/actions/serviceHandlers.ts'
import { keyFieldNames } from '../../objects/record/keyInfo.ts'
import { text as objects } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { checkForm } from '../place/checkForm.ts'
import { settleRefusal } from '../requests/settleRefusal.ts'
import { worksOffline } from '../requests/worksOffline.ts'
import { enterRows } from '../rows/store/enterRows.ts'
import { takeRows } from '../rows/store/takeRows.ts'
import { endInPlace } from '../steps/endInPlace.ts'
import { text } from '../texts.ts'

/** Has the server work on all that has been entered so far, and puts what comes of it into the form that its user is in. */
export async function fillFormByAction(editor: Editor, { action }: Press): Promise<void> {
  const { place, entry, editorId, keys, details, left, model, rows } = editor
  if (!action || !('formNo' in place)) return
  if (worksOffline(editor) || !isOnline()) return ZynAlert.showAlert(objects.networkRequired)
  if (!endInPlace(editor) || !checkForm(editor)) return
  const { formNo: form } = place
  const record = { editorId, keyValue: keys.replace(/:$/, '') }
  const call = { object: entry.object.name, action, handler: '3', keyNames: keyFieldNames(details), keys, record }
  const send = (forced: boolean) =>
    callServiceHandler({ ...call, forced, xml: writeXml('Root', rows.allDetails()) }, { busy: action.title, mayGoOn: true, signal: left })
  let answer = await send(false)
  while (answer.kind === 'refused' && (await settleRefusal(editor, answer))) answer = await send(true)
  if (left.aborted) return
  if (answer.kind === 'failed') return ZynAlert.showAlert(answer.message)
  if (answer.kind !== 'reply') return
  const reply = readFormRows(answer.reply)
  if (reply.kind !== 'rows') return ZynAlert.showAlert(text.notDone)
  enterRows(editor, readDetails(reply.xml, form))
  takeRows(editor, form, model.domID, reply.xml)
}
