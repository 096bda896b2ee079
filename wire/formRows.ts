import { readXml } from '../kit/xml.ts'

/** Rows of forms, in a root with a "Detail<form>" for each (`detailXml.ts`). */
export type FormRows = { kind: 'rows'; xml: string } | { kind: 'no rows' }

export function readFormRows(text: string): FormRows {
  if (!text.trim()) return { kind: 'no rows' }
  const root = readXml(text)
  if (!root) throw new Error('No rows of a form.')
  const isRow = ({ nodeName }: Element): boolean => /^Detail-?\d+$/.test(nodeName)
  return isRow(root) || [...root.getElementsByTagName('*')].some(isRow) ? { kind: 'rows', xml: text } : { kind: 'no rows' }
}
