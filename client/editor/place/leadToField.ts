import { focusable } from '../../../kit/focus.ts'
import { normalDomID } from '../../../wire/records/detailXml.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'
import { openInList } from '../rows/inPlace.ts'
import { showRow } from './showForm.ts'

/** Brings a field before the user and gives it the focus: where he is if it can be entered there, else in the form of its row. */
export function leadToField(editor: Editor, field: FieldId): void {
  const { form, domID } = readFieldKey(field)
  const find = ({ place }: Editor): Element | null => ('over' in place && place.formNo === form ? place.bringOut(field) : null)
  const { place } = editor
  const open = place.kind === 'form' ? place : openInList(place)
  const isOpen = open && 'formNo' in place && place.formNo === form && normalDomID(open.domID) === normalDomID(domID)
  if (!find(editor) && !isOpen) showRow(editor, form, domID)
  const found = find(editor)
  // A small table has its value in a hidden input of its own.
  const element = found?.matches('[type="hidden"]') ? found.parentElement : found
  if (!element) return
  const [target] = element.matches('input, select, textarea') ? [element as HTMLElement] : focusable(element)
  target?.focus()
  // The error stands below the input, and must be seen, too.
  const around = element.closest('.offered') ?? element.closest('.field, .counted')
  const show = (): void => around?.scrollIntoView({ block: 'nearest' })
  show()
  // Some fields say what is wrong only once the pressed button has been let go.
  setTimeout(show)
}
