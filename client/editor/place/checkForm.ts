import type { Descriptor } from '../../fields/Descriptor.ts'
import { fillUntouched, isOff } from '../../fields/values/checkField.ts'
import { isEmptied } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { leadToField } from './leadToField.ts'
import { checkFields, openFields } from './openFields.ts'

/**
 * Checks what stands open for entry, or only the row that is named, and marks the fields that are wrong. False: the user has been led to
 * the first of them.
 */
export function checkForm(editor: Editor, row?: string): boolean {
  const { model, mode } = editor
  const open = mode === 'V' ? [] : openFields(editor, row)
  const fields = isLeftOut(editor, open) ? [] : open
  const checked = checkFields(editor, fields)
  model.take(checked)
  const wrong = checked.find(([, { error }]) => error)
  if (wrong) leadToField(editor, wrong[0])
  else fillUntouched(model, fields)
  return !wrong
}

/**
 * A page that may stay empty, and for which neither the server nor the user has a row. Where only switches are left, and all off, that is an
 * answer, too, unless something else would have to be filled in beside it.
 */
function isLeftOut(editor: Editor, open: readonly Descriptor[]): boolean {
  const { place, details, rows, model, startForm = 1 } = editor
  if (place.kind !== 'form' || details.isMandatoryForm(place.formNo) || place.formNo === startForm) return false
  const { formNo, domID } = place
  const off = open.filter((field) => isOff(field, model.get(field.id).value))
  const names = off.map(({ name }) => name)
  const row = rows.get(formNo, domID)
  const isLeft = row && isEmptied(row, names) && checkFields(editor, open).some(([, { error }]) => error)
  // The row stays known as emptied: what the server proposes for the page later doesn't take its place.
  if (isLeft) for (const { id } of off) model.type(id, '')
  return !rows.of(formNo).length
}
