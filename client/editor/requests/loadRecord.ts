import type { Editor } from '../Editor.ts'
import { text } from '../texts.ts'
import { reachStart } from './reachStart.ts'
import { askRows, editedForm } from './requests.ts'

/**
 * Asks the server for all rows of the record, or for the first rows of a new one. What is in the way, in words for the user; empty when
 * nothing is.
 */
export async function loadRecord(editor: Editor): Promise<string> {
  const isNew = editor.mode === 'A'
  const form = isNew ? 1 : (editor.startForm ?? 1)
  const request = { ...editedForm(editor, form), domID: '1' }
  const answer = await askRows(editor, request, { step: 'open', form })
  if (answer.kind !== 'reply') return 'message' in answer ? answer.message : text.notLoaded
  const { reply } = answer
  if (reply.kind === 'no rows' && !isNew) return text.noRecord
  // A record that the phone has kept may be another on the server by now.
  editor.isCopy = !isNew && answer.stored && !editor.isOffline
  if (editor.isCopy) editor.mode = 'V'
  editor.rows.saveAllFormDataMap(reply.kind === 'rows' ? reply.xml : '')
  return isNew ? reachStart(editor) : ''
}
