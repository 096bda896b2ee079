import { itemChangeFields } from '../../../wire/details/itemChangeFields.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { itemChangeKey } from '../../objects/details/layoutKey.ts'
import type { Editor } from '../Editor.ts'

/** Learns which fields the server wants to hear of. False when the user knows why that failed. */
export async function populateItemChangeFields(editor: Editor): Promise<boolean> {
  const { entry, left } = editor
  const object = entry.object.name
  const answer = await ask(itemChangeFields, { object }, { keep: itemChangeKey(object), gates: true, mayGoOn: true, signal: left })
  if ('message' in answer) await ZynAlert.showAlert(answer.message)
  if (answer.kind !== 'reply') return false
  editor.itemChangeFields = answer.reply
  return true
}
