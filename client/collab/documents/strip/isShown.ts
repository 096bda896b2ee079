import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { type ContentType, contentTypeOf } from '../contentTypes.ts'
import type { Served } from '../ZynPlugin.ts'

/** Whether a document is one of the types that the plugin is to show. */
export const isWanted = ({ settings: { shownTypes } }: Served, { documentType }: AttachedDocument): boolean =>
  !shownTypes.length || shownTypes.includes(documentType)

/** Whether it also has a tile. */
export function isShown(plugin: Served, document: AttachedDocument, kinds?: readonly ContentType[]): boolean {
  const { edition } = plugin
  const kind = contentTypeOf(edition, document.type)
  return kind !== undefined && (kinds ?? ['IMAGE', ...edition.tiles]).includes(kind) && isWanted(plugin, document)
}
