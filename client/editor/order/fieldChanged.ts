import { logged } from '../../../kit/log.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { applyScriptAnswer } from './applyScriptAnswer.ts'
import { sendChange } from './runOrder.ts'
import { scriptCall } from './scriptCall.ts'

/** The user is done with a field whose value is another now: the object's own rules run, then the server's where it wants to know. */
export function fieldChanged(editor: Editor, id: FieldId, before?: string): void {
  const { form, domID, field } = readFieldKey(id)
  if (editor.model.get(id).value === before) return
  const answer = editor.script?.itemchangeData(scriptCall(editor, id))
  if (answer) logged('ZynParentEditor', 'applyScriptAnswer', () => applyScriptAnswer(editor, form, domID, answer))
  if (editor.itemChangeFields.get(form)?.includes(field)) sendChange(editor, id)
}
