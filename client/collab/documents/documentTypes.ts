import { endingWith } from '../../../kit/endingWith.ts'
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
import type { DocumentOwner, DocumentRequest } from '../../../wire/documents/recordDocuments.ts'
import type { Exchange } from '../../../wire/exchange.ts'
import { answerWithin } from './answerWithin.ts'
import { hostOf } from './documentAddress.ts'
import type { Outcome } from './Edition.ts'
import { requestOf } from './readMetadata.ts'
import { ownerOf, type Served } from './ZynPlugin.ts'

export type TakenDocuments =
  /** No types: the record takes any, and the metadata say of what kind. */
  | {
      kind: 'types'
      types: DocumentType[]
      limits: FileLimits /** As the server last told of them, perhaps for another record. */
      isOld?: boolean
    }
  | { kind: 'refused'; message: string }

const typesKey = ({ object, refId }: DocumentOwner): string => `attch_data_${object}_${refId}`
const limitsKey = 'FILE_RESTRICTION_DATA'
const noLimits: FileLimits = { largest: 0, longestName: 0, forbidden: '' }

const keptTypes = (plugin: Served, refId = plugin.settings.refId): DocumentType[] | undefined => {
  const json = plugin.edition.store.get(typesKey({ ...ownerOf(plugin), refId }))
  return json === null ? undefined : readDocumentTypes(json)
}

/** Keeps the types for this record, and for those of the same object that are first opened without a network. */
function keepTypes(plugin: Served, types: readonly DocumentType[]): void {
  const { store } = plugin.edition
  store.set(typesKey(ownerOf(plugin)), writeDocumentTypes(types))
  store.set(typesKey({ ...ownerOf(plugin), refId: '' }), writeDocumentTypes(types.map((type) => ({ ...type, attached: 0 }))))
}

/** Where documents can wait on the phone, their user waits no longer than this for a server that is silent. In milliseconds. */
const patience = 10_000
const canWait = ({ edition, settings }: Served): boolean => Boolean(edition.waiting) && !settings.isHosted

/** Asks something about the documents of a record. `until`: the user has left the place where he would see it. */
export const askSoon = <Reply>(
  plugin: Served,
  exchange: Exchange<DocumentRequest, Reply>,
  busy: string | false,
  until?: AbortSignal,
): Promise<Outcome<Reply>> =>
  answerWithin(canWait(plugin) ? patience : undefined, (late) => {
    const stop = endingWith(late)
    until?.addEventListener('abort', () => stop.abort(), { signal: stop.signal })
    if (until?.aborted) stop.abort()
    return plugin.edition.ask(exchange, requestOf(plugin.settings), { server: hostOf(plugin), busy, signal: stop.signal })
  })

/** What the server takes as a file: as it says now, or said when it was last asked. */
export async function findFileLimits(plugin: Served, busy: string): Promise<FileLimits> {
  const { can, store } = plugin.edition
  if (!can.limitFiles) return noLimits
  const answer = await askSoon(plugin, fileLimits, busy)
  if (answer.kind === 'reply') store.set(limitsKey, writeFileLimits(answer.reply))
  const kept = store.get(limitsKey)
  return kept ? readFileLimits(kept) : noLimits
}

/** Which documents a record takes. */
export async function findDocumentTypes(plugin: Served, busy: string): Promise<TakenDocuments> {
  const [answer, limits] = await Promise.all([askSoon(plugin, documentTypes, busy), findFileLimits(plugin, busy)])
  if (answer.kind === 'reply') {
    keepTypes(plugin, answer.reply)
    return { kind: 'types', types: answer.reply, limits }
  }
  // A server that knows no types takes any.
  const takesAny = canWait(plugin) || (answer.kind === 'failed' && answer.status === 404)
  const kept = answer.kind === 'failed' && (keptTypes(plugin) ?? keptTypes(plugin, '') ?? (takesAny ? [] : undefined))
  return kept
    ? { kind: 'types', types: kept, limits, isOld: true }
    : { kind: 'refused', message: 'message' in answer ? answer.message : '' }
}

/** One more or less of a type, until the server is asked again. */
export function countAttached(plugin: Served, documentType: string, more: 1 | -1): void {
  const types = keptTypes(plugin)
  const counted = types?.find(({ docType }) => docType === documentType.trim())
  if (!types || !counted) return
  counted.attached = Math.max(0, counted.attached + more)
  plugin.edition.store.set(typesKey(ownerOf(plugin)), writeDocumentTypes(types))
}
