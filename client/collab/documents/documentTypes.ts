import {
  type DocumentType,
  documentTypes,
  type FileLimits,
  fileLimits,
  readDocumentTypes,
  readFileLimits,
  writeDocumentTypes,
  writeFileLimits,
} from '../../../wire/documents/documentTypes.ts'
import type { DocumentOwner } from '../../../wire/documents/recordDocuments.ts'
import { hostOf } from './documentAddress.ts'
import { requestOf } from './readMetadata.ts'
import { ownerOf, type Served } from './ZynPlugin.ts'

export type TakenDocuments =
  /** No types: the record takes any, and the metadata say of what kind. */
  { kind: 'types'; types: DocumentType[]; limits: FileLimits } | { kind: 'refused'; message: string }

const typesKey = ({ object, refId }: DocumentOwner): string => `attch_data_${object}_${refId}`
const limitsKey = 'FILE_RESTRICTION_DATA'
const noLimits: FileLimits = { largest: 0, longestName: 0, forbidden: '' }

const keptTypes = (plugin: Served): DocumentType[] | undefined => {
  const json = plugin.edition.store.get(typesKey(ownerOf(plugin)))
  return json === null ? undefined : readDocumentTypes(json)
}

/** Which documents a record takes, and what the server takes as a file: as it says now, or said when it was last asked. */
export async function findDocumentTypes(plugin: Served, busy: string): Promise<TakenDocuments> {
  const { edition, settings } = plugin
  const manner = { server: hostOf(plugin), busy }
  const [types, limits] = await Promise.all([
    edition.ask(documentTypes, requestOf(settings), manner),
    edition.can.limitFiles ? edition.ask(fileLimits, requestOf(settings), manner) : undefined,
  ])
  if (limits?.kind === 'reply') edition.store.set(limitsKey, writeFileLimits(limits.reply))
  if (types.kind === 'reply') edition.store.set(typesKey(ownerOf(plugin)), writeDocumentTypes(types.reply))
  const known = types.kind === 'reply' ? types.reply : types.kind === 'failed' ? keptTypes(plugin) : undefined
  if (!known) return { kind: 'refused', message: 'message' in types ? types.message : '' }
  const kept = edition.store.get(limitsKey)
  return { kind: 'types', types: known, limits: edition.can.limitFiles && kept ? readFileLimits(kept) : noLimits }
}

/** One more or less of a type, until the server is asked again. */
export function countAttached(plugin: Served, documentType: string, more: 1 | -1): void {
  const types = keptTypes(plugin)
  const counted = types?.find(({ docType }) => docType === documentType.trim())
  if (!types || !counted) return
  counted.attached = Math.max(0, counted.attached + more)
  plugin.edition.store.set(typesKey(ownerOf(plugin)), writeDocumentTypes(types))
}
