import { copiedText, isCode, sheetAmount } from '../../../../kit/texts/sheetText.ts'
import { writeTabbed } from '../../../../kit/texts/tabbedLines.ts'
import { isNumber } from '../../../fields/values/numberText.ts'
import type { RecordRow } from '../../../objects/record/RowStore.ts'
import type { Editor } from '../../Editor.ts'
import { text } from '../../texts.ts'
import { type CopiedColumn, copiedColumns } from './copiedColumns.ts'

function writeCell({ fields }: RecordRow, { field }: CopiedColumn): string {
  const value = fields.get(field.name)?.value ?? ''
  // Of more digits than it shows a spreadsheet gives back the first ones alone.
  return isNumber(field) && !isCode(value, true) ? sheetAmount(value) : copiedText(value)
}

/** What stands on the screen, for a spreadsheet: captions, then a line for each row, which begins with the row's id. */
export function copyRows(editor: Editor): string {
  const { place, rows } = editor
  if (!('over' in place)) return ''
  const { formNo } = place
  const columns = copiedColumns(editor, formNo)
  const shown = place.kind === 'form' ? [rows.get(formNo, place.domID)] : rows.of(formNo, place.parent)
  const lines = shown.flatMap((row) => (row ? [[row.domID, ...columns.map((column) => writeCell(row, column))]] : []))
  return writeTabbed([[text.rowId, ...columns.map(({ caption }) => caption)], ...lines])
}
