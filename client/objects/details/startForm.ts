import { readXml, textOf } from '../../../kit/xml.ts'
import type { ObjDetails } from './ObjDetails.ts'

const formNumber = (text: string): number => Math.max(Number.parseInt(text, 10) || 0, 0)

/** The form at which an editor begins. `redirect` is what the transaction before it left for its successor; nothing at any other start. */
export function getStartForm({ object }: ObjDetails, redirect?: string): number {
  const start = formNumber(object.startForm) || 1
  if (redirect === undefined) return start
  const root = readXml(redirect)
  return (root && formNumber(textOf(root, 'startForm'))) || formNumber(object.redirectForm) || start
}
