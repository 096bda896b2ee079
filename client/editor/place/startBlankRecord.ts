import { initialFields } from '../../offline/entry/blankForm.ts'
import type { Editor } from '../Editor.ts'

/** The first row of a new record for which the server has none: each field with what its form says that a new record has in it. */
export function startBlankRecord(editor: Editor, formNo: number): void {
  editor.rows.store({ form: formNo, domID: '1', attributes: {}, fields: initialFields(editor.layouts?.columnsOf(formNo) ?? []) })
}
