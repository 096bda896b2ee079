import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { type ContentType, contentTypeOf } from '../contentTypes.ts'
import type { Served } from '../ZynPlugin.ts'

/** Whether a document is one of the types that the plugin is to show, and has a tile. */
export function isShown(
  { edition, settings: { shownTypes } }: Served,
  { type, documentType }: AttachedDocument,
  kinds: readonly ContentType[] = ['IMAGE', ...edition.tiles],
): boolean {
  const kind = contentTypeOf(edition, type)
  return kind !== undefined && kinds.includes(kind) && (!shownTypes.length || shownTypes.includes(documentType))
}
