import { itemChangeFields } from '../../../wire/itemChangeFields.ts'
import { ask } from '../../core/ask.ts'
import { ZynAlert } from '../../core/ZynAlert.ts'
import { itemChangeKey } from '../../objects/layoutKey.ts'
import type { Editor } from '../Editor.ts'

/** Learns which fields the server wants to hear of. False when the user knows why that failed. */
export async function populateItemChangeFields(editor: Editor): Promise<boolean> {
  const { entry, left } = editor
  const object = entry.object.name
  const answer = await ask(itemChangeFields, { object }, { keep: itemChangeKey(object), gates: true, signal: left })
  if ('message' in answer) await ZynAlert.showAlert(answer.message)
  if (answer.kind !== 'reply') return false
  editor.itemChangeFields = answer.reply
  return true
}
