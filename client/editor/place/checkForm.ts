import { describeFields } from '../../fields/describeFields.ts'
import { chkBox } from '../../fields/kinds/chkBox.ts'
import { checkField } from '../../fields/values/checkField.ts'
import type { Editor } from '../Editor.ts'
import { leadToField } from './leadToField.ts'

/** Checks the fields that stand before the user and marks those that are wrong. False: he has been led to the first of them. */
export function checkForm(editor: Editor): boolean {
  const { place, model, details, layouts, mode } = editor
  const layout = place.kind === 'form' && layouts?.layouts.get(String(place.formNo))
  if (!layout || mode === 'V') return true
  // What he can't mend is for the server to refuse.
  const fields = describeFields(layout, details, place.formNo, place.domID).filter(({ id, hidden, fixed }) => {
    const { visible, protect } = model.get(id)
    return visible && !hidden && !fixed && !protect
  })
  // A switch that nobody has touched says no.
  for (const field of fields) if (field.required && chkBox.fits(field) && !model.get(field.id).value) model.type(field.id, 'false')

  const checked = fields.map(
    (field) => [field.id, { error: checkField(field, model.get(field.id).value, model.isEntered(field.id)) }] as const,
  )
  model.take(checked)
  const wrong = checked.find(([, { error }]) => error)
  if (wrong) leadToField(editor, wrong[0])
  return !wrong
}
