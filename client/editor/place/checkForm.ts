import { fillUntouched } from '../../fields/values/checkField.ts'
import type { Editor } from '../Editor.ts'
import { leadToField } from './leadToField.ts'
import { checkFields, openFields } from './openFields.ts'

/**
 * Checks what stands open for entry, or only the row that is named, and marks the fields that are wrong. False: the user has been led to
 * the first of them.
 */
export function checkForm(editor: Editor, row?: string): boolean {
  const { model, mode } = editor
  const fields = mode === 'V' || isLeftOut(editor) ? [] : openFields(editor, row)
  const checked = checkFields(editor, fields)
  model.take(checked)
  const wrong = checked.find(([, { error }]) => error)
  if (wrong) leadToField(editor, wrong[0])
  else fillUntouched(model, fields)
  return !wrong
}

/** A page that may stay empty, and for which neither the server nor the user has a row. */
const isLeftOut = ({ place, details, rows, startForm = 1 }: Editor): boolean =>
  place.kind === 'form' && !rows.of(place.formNo).length && !details.isMandatoryForm(place.formNo) && place.formNo !== startForm
