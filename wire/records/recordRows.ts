import { isRow, readRows } from './detailXml.ts'

/** A row of whichever form. */
export interface RecordRow {
  form: number
  domID: string
  element: Element
}

/** Not all who write rows agree on its name. */
const domIDOf = (row: Element): string => ['domID', 'domId', 'domid'].map((name) => row.getAttribute(name)?.trim()).find(Boolean) ?? ''

/** The rows of a record as they come, with a root or without. Throws when there are some that can't be read. */
export function readRecordRows(xml: string): RecordRow[] {
  if (!xml.includes('<Detail')) return []
  let root = readRows(xml)
  if (!root) throw new Error('No rows of a record can be read.')
  while (root.childElementCount === 1 && !isRow(root.firstElementChild!)) root = root.firstElementChild!
  return [...root.children].filter(isRow).map((element, index) => ({
    form: Number(element.nodeName.slice('Detail'.length)),
    // Without a name of its own it must not take another's place.
    domID: domIDOf(element) || `#${index + 1}`,
    element,
  }))
}
