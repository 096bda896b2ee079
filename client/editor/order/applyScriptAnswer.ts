import { logged } from '../../../kit/log.ts'
import { readProtectedForms } from '../../../wire/details/objectScript.ts'
import type { Editor } from '../Editor.ts'
import { protectSubForm, unprotectSubForm } from '../rows/store/protectSubForm.ts'
import { takeRows } from '../rows/store/takeRows.ts'
import { type Change, takeCells } from './changedCell.ts'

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
