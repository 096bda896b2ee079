import { itemChangeFields } from '../../../wire/details/itemChangeFields.ts'
import { isNo } from '../../../wire/flags.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { itemChangeKey } from '../../objects/details/layoutKey.ts'
import type { Editor } from '../Editor.ts'

/** Asks which fields the server wants to hear of when they change. False when that failed, and the user knows why. */
export async function populateItemChangeFields(editor: Editor): Promise<boolean> {
  const { entry, left, mode, ways } = editor
  if (mode === 'V') return true
  const object = entry.object.name
  const manner = { keep: itemChangeKey(object), gates: true, signal: left }
  const answer = await (ways.askChangeFields?.(editor, manner) ?? ask(itemChangeFields, { object }, manner))
  // A bare "false" comes from servers that want to hear of no field. It isn't kept: the object may be set up in another way tomorrow.
  const isNone = answer.kind === 'refused' && isNo(answer.text)
  if (answer.kind === 'reply' || isNone) {
    editor.itemChangeFields = answer.kind === 'reply' ? answer.reply : new Map()
    return true
  }
  if ('message' in answer) await ZynAlert.showAlert(answer.message)
  return false
}
