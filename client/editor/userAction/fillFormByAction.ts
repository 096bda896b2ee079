import { writeXml } from '../../../kit/texts/xml.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { callFormServiceHandler } from '../../objects/actions/serviceHandlers.ts'
import { keyFieldNames } from '../../objects/record/keyInfo.ts'
import { text } from '../../objects/texts.ts'
import type { Editor } from '../Editor.ts'
import type { Press } from '../order/order.ts'
import { settleRefusal } from '../requests/settleRefusal.ts'
import { actOnForm } from './actOnForm.ts'

/** Has the server work on all that has been entered so far, and puts what comes of it into the form that its user is in. */
export async function fillFormByAction(editor: Editor, { action, row }: Press): Promise<void> {
  const { entry, editorId, keys, details, left, rows } = editor
  if (!action) return
  const record = { editorId, keyValue: keys.replace(/:$/, '') }
  const call = { object: entry.object.name, action, handler: '3', keyNames: keyFieldNames(details), keys, record }
  const send = (forced: boolean) =>
    callFormServiceHandler({ ...call, forced, xml: writeXml('Root', rows.allDetails()) }, { busy: action.title, signal: left })
  await actOnForm(editor, row, 'all rows', async () => {
    let answer = await send(false)
    while (answer.kind === 'refused' && (await settleRefusal(editor, answer))) answer = await send(true)
    if (left.aborted) return undefined
    if (answer.kind === 'failed') await ZynAlert.showAlert(answer.message)
    if (answer.kind !== 'reply') return undefined
    if (answer.reply.kind === 'rows') return answer.reply.xml
    await ZynAlert.showAlert(text.actionDone, action.title) // the form shows nothing of it
    return undefined
  })
}
