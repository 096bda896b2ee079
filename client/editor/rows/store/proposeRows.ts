import { isNewRow } from '../../../../wire/records/detailXml.ts'
import type { Editor } from '../../Editor.ts'
import { giveOwnKey } from './giveOwnKey.ts'

/** Takes what the server proposes for a form. Lines that it hasn't numbered get a key each, like those that are added. */
export function proposeRows(editor: Editor, form: number, reply: string): void {
  const { rows, model, subFormRows } = editor
  rows.takeDefaultRows(form, reply)
  const parts = subFormRows.formsOf(form)
  const columns = new Set(parts.map(subFormRows.parentKeyCol))
  // What came with such a line lacks its number, too, and gets that of the line.
  for (const part of parts) subFormRows.follow(part)
  for (const row of rows.of(form).filter(({ attributes }) => isNewRow('', attributes.dbID)))
    for (const column of columns)
      if (column && !row.fields.get(column)?.value)
        model.take([[`Detail${form}.${row.domID}.${column}`, { value: giveOwnKey(editor, row).fields.get(column)?.value ?? '' }]])
}
