import { type AttachedDocument, isDeleted, readDocumentList, writeDocumentList } from '../../../wire/documents/documentXml.ts'
import { type DocumentOwner, documentList } from '../../../wire/documents/recordDocuments.ts'
import { tell } from '../../core/news.ts'
import { askSoon, countAttached } from './documentTypes.ts'
import { ownerOf, type Served } from './ZynPlugin.ts'

/** Nobody knows which documents the server has. */
export interface Unknown {
  /** Empty where the user knows why. */
  message: string
  /** The server has said no; else nobody has answered, which is nothing unusual on a phone. */
  isRefused: boolean
  /** What was added on this phone. It isn't all that the record has. */
  added: AttachedDocument[]
}

const listKey = ({ refSeries, refId }: DocumentOwner): string => `attachments_list_<${refSeries}><${refId}>`

/** The server's last list of them, with what has come and gone since; nothing where it has never told. */
export const keptList = (plugin: Served): AttachedDocument[] | undefined => {
  const list = plugin.edition.store.get(listKey(ownerOf(plugin)))
  return list === null ? undefined : readDocumentList(list)
}

const timeKey = (owner: DocumentOwner): string => `${listKey(owner)}_time`

const keepList = (plugin: Served, documents: readonly AttachedDocument[]): void =>
  plugin.edition.store.set(listKey(ownerOf(plugin)), writeDocumentList(documents))

/** What this phone has sent since the server's last list. */
async function sentSince(plugin: Served, known: readonly AttachedDocument[] = []): Promise<AttachedDocument[]> {
  const [owner, { waiting, store }] = [ownerOf(plugin), plugin.edition]
  const arrived = (await waiting?.arrivedSince(owner, Number(store.get(timeKey(owner))))) ?? []
  return arrived.filter(({ id }) => !known.some((one) => one.id === id))
}

/** What the server has, as the phone knows it; nothing where the server has never told: what was sent from here is only a part then. */
export async function lastKnown(plugin: Served): Promise<AttachedDocument[] | undefined> {
  const known = keptList(plugin)
  return known && [...known, ...(await sentSince(plugin, known))]
}

const waitingFor = async (plugin: Served): Promise<AttachedDocument[]> => (await plugin.edition.waiting?.of(ownerOf(plugin))) ?? []

/** Films of old posts are presentations by now, which come packed. */
const asPresentation = (document: AttachedDocument): AttachedDocument =>
  /\.swf/i.test(document.name) ? { ...document, name: document.name.replace(/\.swf.*/i, '.orel'), type: 'zip' } : document

/** The documents of a record as the server has them now, or had them when it was last asked; after them those that wait on this phone. */
export async function findDocuments(plugin: Served, signal?: AbortSignal): Promise<AttachedDocument[] | Unknown> {
  const { edition, settings } = plugin
  const key = listKey(ownerOf(plugin))
  const kept = edition.store.get(key)
  const [before, answer] = await Promise.all([waitingFor(plugin), askSoon(plugin, documentList, false, signal)])
  const waiting = before.length ? await waitingFor(plugin) : before
  // One has come or gone meanwhile, perhaps after the server had written its list.
  const isOld = before.some(({ id }) => !waiting.some((one) => one.id === id)) || edition.store.get(key) !== kept
  if (answer.kind === 'reply' && isOld) return findDocuments(plugin, signal)
  if (answer.kind === 'reply') {
    keepList(plugin, answer.reply)
    edition.store.set(timeKey(ownerOf(plugin)), String(Date.now()))
  }
  const known = answer.kind === 'reply' ? answer.reply : answer.kind === 'failed' ? await lastKnown(plugin) : undefined
  if (!known) {
    const added = [...(await sentSince(plugin)), ...waiting]
    return { message: 'message' in answer ? answer.message : '', isRefused: answer.kind === 'refused', added }
  }
  return [...(settings.refSeries === 'COLPST' ? known.map(asPresentation) : known), ...waiting]
}

/** Notes in what the phone keeps that a document has come, or gone, or taken the place of another. */
export function noteDocument(plugin: Served, { added, removed }: { added?: AttachedDocument; removed?: AttachedDocument }): void {
  // What waits on the phone is kept by the phone itself.
  const [comes, goes] = [added, removed].map((one) => (one?.id.startsWith('#') ? undefined : one))
  if (comes || goes) {
    const before = keptList(plugin)
    const place = before?.findIndex(({ id }) => id === goes?.id) ?? -1
    const rest = before?.filter(({ id }) => id !== goes?.id && id !== comes?.id) ?? []
    if (comes) rest.splice(place < 0 ? rest.length : place, 0, comes)
    // The time stays that of the server's last list: what this phone has sent since then is still missing in it. Where the server has never
    // told, the record may have others, and this one alone would pass for all.
    if (before) keepList(plugin, rest)
    if (comes && !before?.some(({ id }) => id === comes.id)) countAttached(plugin, comes.documentType, 1)
    if (goes && !isDeleted(goes)) countAttached(plugin, goes.documentType, -1)
  }
  if (added?.id.startsWith('#') && plugin.edition.waiting?.goesWithEntry) return
  const { object, refId: key } = ownerOf(plugin)
  tell('documents changed', { object, key, added, removed })
}

/** The same without a word to the server, for whoever adds documents to a record that may not be there yet. */
export async function knownDocuments(plugin: Served): Promise<AttachedDocument[]> {
  if (!ownerOf(plugin).refId) return []
  const known = keptList(plugin) ?? []
  const before = await waitingFor(plugin)
  const sent = await sentSince(plugin, known)
  const waiting = before.length ? await waitingFor(plugin) : before
  // One has arrived meanwhile, and would be missing in both.
  if (before.some(({ id }) => !waiting.some((one) => one.id === id))) return knownDocuments(plugin)
  return [...known, ...sent, ...waiting]
}
