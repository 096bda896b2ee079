import type { Editor } from './Editor.ts'
import { checkField } from './fields/checkField.ts'
import { describeFields } from './fields/describeFields.ts'
import { leadToField } from './leadToField.ts'

/** Checks the fields that stand before the user and marks those that are wrong. False: he has been led to the first of them. */
export function checkForm(editor: Editor): boolean {
  const { place, model, details, layouts, mode } = editor
  const layout = place.kind === 'form' && layouts?.layouts.get(String(place.formNo))
  if (!layout || mode === 'V') return true
  const checked = describeFields(layout, details, place.formNo, place.domID).flatMap((field) => {
    const { value, visible, protect } = model.get(field.id)
    // What he can't mend is for the server to refuse.
    return field.hidden || field.fixed || protect || !visible ? [] : [[field.id, { error: checkField(field, value) }] as const]
  })
  model.take(checked)
  const wrong = checked.find(([, { error }]) => error)
  if (wrong) leadToField(editor, wrong[0])
  return !wrong
}
