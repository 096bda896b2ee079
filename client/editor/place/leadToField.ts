import { focusable } from '../../../kit/focus.ts'
import { normalDomID } from '../../../wire/records/detailXml.ts'
import { bringOut } from '../../fields/layout/drawFreeForm.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { showFreeFormPage } from './showForm.ts'

/** Shows the form and row of a field if need be, opens its box and gives it the focus. */
export function leadToField(editor: Editor, field: FieldId): void {
  const { form, domID } = readFieldKey(field)
  const { place } = editor
  const isShown = place.kind === 'form' && place.formNo === form && normalDomID(place.domID) === normalDomID(domID)
  if (!isShown) showFreeFormPage(editor, form, domID)
  if (editor.place.kind !== 'form') return
  const element = bringOut(editor.place.element, field)
  if (!element) return
  const [target] = element.matches('input, select, textarea') ? [element as HTMLElement] : focusable(element)
  target?.focus()
  // What is wrong stands below the input.
  element.closest('.field')?.scrollIntoView({ block: 'nearest' })
}
