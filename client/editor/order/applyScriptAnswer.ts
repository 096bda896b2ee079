import { logged } from '../../../kit/log.ts'
import { readProtectedForms } from '../../../wire/details/objectScript.ts'
import type { FieldId } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { protectSubForm, unprotectSubForm } from '../rows/store/protectSubForm.ts'
import { takeRows } from '../rows/store/takeRows.ts'
import { type Change, readChange, takeCells } from './changedCell.ts'
import { scriptCall } from './scriptCall.ts'

/**
 * Puts what a script has answered into the fields of a row. The further forms that it names are closed for the row, or else open again. An answer
 * that can't be read keeps its user from nothing, and what he has entered `since` stays.
 */
export const applyScriptAnswer = (
  editor: Editor,
  change: Pick<Change, 'form' | 'domID' | 'cell'>,
  answer: string,
  since?: number,
): unknown =>
  logged('ZynParentEditor', 'applyScriptAnswer', () => {
    const { form, domID } = change
    takeRows(editor, form, domID, takeCells(editor, change, answer), since, true)
    if (!editor.details.isSubForm(form + 1)) return
    const forms = readProtectedForms(answer)
    if (forms) protectSubForm(editor, editor.rows.get(form, domID), forms)
    else unprotectSubForm(editor, form, domID)
  })

/** When the rules have last reckoned with each field. */
const reckoned = new WeakMap<Editor, Map<FieldId, number>>()

/** Has the object's own rules say what follows from the value of a field. */
export function reckon(editor: Editor, id: FieldId, before?: string, since?: number): void {
  reckoned.set(editor, (reckoned.get(editor) ?? new Map()).set(id, since ?? editor.model.leaving()))
  const answer = editor.script?.itemchangeData(scriptCall(editor, id, before))
  if (answer) applyScriptAnswer(editor, readChange(editor, id), answer, since)
}

/** The same once more for all that was entered in a row since a moment: an answer of the server has come that knows nothing of it. */
export function reckonAgain(editor: Editor, { form, domID }: Pick<Change, 'form' | 'domID'>, moment: number): void {
  // The value is the same as before: who counts differences counts none.
  for (const [id, since] of [...(reckoned.get(editor) ?? [])])
    if (since > moment && id.startsWith(`Detail${form}.${domID}.`)) reckon(editor, id, readChange(editor, id).value, since)
}
