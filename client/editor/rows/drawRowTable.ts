import { focusToNextWidget } from '../../fields/layout/focusToNextWidget.ts'
import type { Editor } from '../Editor.ts'
import { cellKeys } from './cellKeys.ts'
import { tableColumns, tableHead } from './drawTableRow.ts'
import { RowTable } from './RowTable.ts'

/** The rows of a form as a table that is filled in by mouse and keyboard. What is wrong in its cells stands above it. */
export function drawRowTable(
  editor: Editor,
  formNo: number,
  draw: (domID: string, until: AbortSignal) => HTMLElement,
  until: AbortSignal,
): RowTable {
  const columns = tableColumns(editor, formNo)
  const id = `zynDataTable-errorMsg-${editor.entry.object.name}-${formNo}`
  const message = Object.assign(document.createElement('p'), { id, className: 'cellMessage', role: 'alert' })
  const table = new RowTable(tableHead(editor, formNo, columns), draw, message, until)
  cellKeys(editor, table.element, message, columns)
  // Once it stands before the user.
  setTimeout(() => until.aborted || focusToNextWidget(table.element))
  return table
}
