import { readList } from '../../../kit/lists.ts'
import type { Editor } from '../Editor.ts'
import type { RowMap } from '../SubFormRowStore.ts'

const keyOf = ({ subFormRows }: Editor, formNo: number, row: RowMap): string => `${formNo}:${subFormRows.parentOf(formNo, row)}`

/** Whether a sub-form takes entries for a row. */
export const isProtected = (editor: Editor, formNo: number, row: RowMap): boolean =>
  editor.subFormRows.protectedKeys.has(keyOf(editor, formNo, row))

/** Closes the named forms ("3", "3,4") for what belongs to a row. */
export function protectSubForm(editor: Editor, row: RowMap, forms: string): void {
  for (const form of readList(forms)) editor.subFormRows.protectedKeys.add(keyOf(editor, Number(form), row))
  editor.redraw()
}

/** Opens again what the row's "protectSubform" names, and forgets that. Where it names none, all that belongs to the row. */
export function unprotectSubForm(editor: Editor, formNo: number, domID: string): void {
  const { model, details, subFormRows } = editor
  const row = model.buildRowMap(formNo, domID)
  const named = readList(row.protectSubform).map(Number)
  const own = details.forms
    .map(({ no }) => Number(no))
    .filter((form) => details.isSubForm(form) && details.getParentFormNo(form) === formNo)
  const opened = (named.length ? named : own).filter((form) => subFormRows.protectedKeys.delete(keyOf(editor, form, row)))
  if (named.length) model.take([[`Detail${formNo}.${domID}.protectSubform`, { value: '' }]])
  if (opened.length) editor.redraw()
}
