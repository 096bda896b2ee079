import { cutCells, readCustomRows, writeCell } from '../../../wire/records/customRows.ts'
import { isCustomRows } from '../../fields/values/checkField.ts'
import { dateManner } from '../../fields/values/dateText.ts'
import { isNumber } from '../../fields/values/numberText.ts'
import { type FieldId, type FieldKey, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { Editor } from '../Editor.ts'

/** What has changed, as the server and the scripts hear of it. */
export interface Change extends FieldKey {
  value: string
  /** Of a cell: the field that holds its table, its row there, and what stood in that row. */
  cell?: { table: FieldId; row: string; cells: Readonly<Record<string, string>> }
}

const columnsOf = ({ layouts }: Editor, form: number) => layouts?.columnsOf(form) ?? []

/** A field by its key, or a cell of a small table ("Detail2.13.1.batch"), which passes for a field of the row in which the table stands. */
export function readChange(editor: Editor, id: FieldId): Change {
  const { model } = editor
  const key = readFieldKey(id)
  const [, domID, row] = /^(.+)\.(.+)$/.exec(key.domID) ?? []
  const tables = domID ? columnsOf(editor, key.form).filter(isCustomRows) : []
  for (const { name } of tables) {
    const table = `Detail${key.form}.${domID!}.${name}` as const
    const cells = readCustomRows(model.get(table).value).rows.get(row!)
    if (cells && key.field in cells) return { ...key, domID: domID!, value: cells[key.field]!, cell: { table, row: row!, cells } }
  }
  return { ...key, value: model.get(id).value }
}

/** What the row says beside the changed field, such as the name that belongs to a code. */
export function textsBeside(editor: Editor, { form, domID, field }: Change): string {
  const row = editor.model.buildRowMap(form, domID)
  const isText = (column: ReturnType<typeof columnsOf>[0]): boolean => !isNumber(column) && !dateManner(column)
  const texts = columnsOf(editor, form).filter((column) => column.name !== field && isText(column))
  return texts.map(({ name }) => row[name] ?? '').join('\n')
}

/**
 * An answer about a cell may have values for its neighbours, by the names of their columns: puts them there, sparing what was typed
 * since, and gives back the rest of the answer.
 */
export function takeCells(editor: Editor, { form, cell }: Pick<Change, 'form' | 'cell'>, answer: string): string {
  if (!cell) return answer
  const { table, row, cells } = cell
  const isOwn = (column: string): boolean => columnsOf(editor, form).some(({ name }) => name === column)
  const said = cutCells(
    answer,
    form,
    Object.keys(cells).filter((column) => !isOwn(column)),
  )
  const { value } = editor.model.get(table)
  const now = readCustomRows(value).rows.get(row)
  const spared = said.cells.filter(([column]) => now?.[column] === cells[column])
  if (spared.length)
    editor.model.take([[table, { value: spared.reduce((all, [column, text]) => writeCell(all, row, column, text), value) }]])
  return said.rest
}
