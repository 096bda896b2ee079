import { readList } from '../../../../kit/texts/lists.ts'
import type { RecordRow } from '../../../objects/record/RowStore.ts'
import type { Editor } from '../../Editor.ts'

const keyOf = ({ subFormRows }: Editor, formNo: number, row: RecordRow | undefined): string =>
  `${formNo}:${subFormRows.parentOf(formNo, row)}`

/** Whether a sub-form takes no entries for a row. */
export const isProtected = (editor: Editor, formNo: number, row: RecordRow | undefined): boolean =>
  editor.subFormRows.protectedKeys.has(keyOf(editor, formNo, row))

/** Closes a sub-form for what belongs to a row, or opens it again. */
export function protect(editor: Editor, formNo: number, row: RecordRow | undefined, isClosed = true): void {
  const { protectedKeys } = editor.subFormRows
  if (isClosed) protectedKeys.add(keyOf(editor, formNo, row))
  else protectedKeys.delete(keyOf(editor, formNo, row))
}

/** Closes the forms that the server or a script names: "3", "3,4". */
export function protectSubForm(editor: Editor, row: RecordRow | undefined, forms: string): void {
  for (const form of readList(forms)) protect(editor, Number(form), row)
  editor.redraw()
}

/** Opens again what the row's "protectSubform" names, and forgets that. Where it names none, all that belongs to the row. */
export function unprotectSubForm(editor: Editor, formNo: number, domID: string): void {
  const { model, subFormRows, rows } = editor
  const row = rows.get(formNo, domID)
  const named = readList(model.get(`Detail${formNo}.${domID}.protectSubform`).value).map(Number)
  const closed = (named.length ? named : subFormRows.formsOf(formNo)).filter((form) => isProtected(editor, form, row))
  for (const form of closed) protect(editor, form, row, false)
  if (named.length) model.take([[`Detail${formNo}.${domID}.protectSubform`, { value: '' }]])
  if (closed.length) editor.redraw()
}
