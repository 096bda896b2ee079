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

/** What the server takes as a file: as it says now, or said when it was last asked. */
export async function findFileLimits({ edition, settings }: Served, busy: string): Promise<FileLimits> {
  if (!edition.can.limitFiles) return noLimits
  const answer = await edition.ask(fileLimits, requestOf(settings), { server: hostOf({ edition, settings }), busy })
  if (answer.kind === 'reply') edition.store.set(limitsKey, writeFileLimits(answer.reply))
  const kept = edition.store.get(limitsKey)
  return kept ? readFileLimits(kept) : noLimits
}

/** Which documents a record takes. Where they can wait on the phone, no user is held up by a server that doesn't answer. */
export async function findDocumentTypes(plugin: Served, busy: string): Promise<TakenDocuments> {
  const { edition, settings } = plugin
  const [answer, limits] = await Promise.all([
    edition.ask(documentTypes, requestOf(settings), { server: hostOf(plugin), busy }),
    findFileLimits(plugin, busy),
  ])
  if (answer.kind === 'reply') edition.store.set(typesKey(ownerOf(plugin)), writeDocumentTypes(answer.reply))
  const canWait = edition.waiting && !settings.isHosted
  const known =
    answer.kind === 'reply' ? answer.reply : answer.kind === 'failed' ? (keptTypes(plugin) ?? (canWait ? [] : undefined)) : undefined
  return known ? { kind: 'types', types: known, limits } : { kind: 'refused', message: 'message' in answer ? answer.message : '' }
}

/** One more or less of a type, until the server is asked again. */
export function countAttached(plugin: Served, documentType: string, more: 1 | -1): void {
  const types = keptTypes(plugin)
  const counted = types?.find(({ docType }) => docType === documentType.trim())
  if (!types || !counted) return
  counted.attached = Math.max(0, counted.attached + more)
  plugin.edition.store.set(typesKey(ownerOf(plugin)), writeDocumentTypes(types))
}
