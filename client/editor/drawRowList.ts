/*
 * Draws either a notice that a form has no entries or a heading with the row count above one
 * button per row. The rows are read once per call, so added or deleted rows need a new call, while
 * each drawn row watches its own fields until `until` aborts.
 */
import { drawRow } from './drawRow.ts'
import type { Editor } from './Editor.ts'
import { describeFields } from './fields/describeFields.ts'
import { getNoEntriesWidget } from './ParentUtil/getNoEntriesWidget.ts'
import { storedRows } from './storedForms.ts'

/** The titles of a form's rows; a tap opens one. */
export function drawRowList(editor: Editor, formNo: number, until: AbortSignal): HTMLElement {
  const { details, layouts } = editor
  const element = document.createElement('div')
  const rows = storedRows(editor, formNo)
  if (!rows.length) {
    element.append(getNoEntriesWidget(editor, formNo))
    return element
  }
  // Looked up after the empty case has returned: a form without rows needs no layout, one with
  // rows can't be drawn without it.
  const layout = layouts?.layouts.get(String(formNo))
  if (!layout) throw new Error(`Form ${formNo} has no layout.`)
  const head = Object.assign(document.createElement('h2'), { className: 'list-head' })
  const count = Object.assign(document.createElement('span'), { textContent: String(rows.length) })
  head.append(details.getFormDetails(formNo)?.title ?? '', count)
  const list = Object.assign(document.createElement('div'), { className: 'list' })
  list.append(...rows.map(({ domID }) => drawRow(editor, describeFields(layout, details, formNo, domID), formNo, domID, until)))
  element.append(head, list)
  return element
}
