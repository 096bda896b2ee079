import type { DetailField } from '../../../wire/records/detailXml.ts'
import type { Editor } from '../Editor.ts'

/** The first row of a new record for which the server has none: each field with what its form says that a new record has in it. */
export function startBlankRecord(editor: Editor, formNo: number): void {
  const columns = editor.layouts?.layouts.get(String(formNo))?.ColumnObject ?? []
  const fields = new Map(columns.map(({ name, initial }): [string, DetailField] => [name, { value: initial, attributes: {} }]))
  editor.rows.store({ form: formNo, domID: '1', attributes: {}, fields })
}
