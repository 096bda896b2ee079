import { busy } from '../../../kit/popups/busy.ts'
import { type AttachedDocument, isDeleted } from '../../../wire/documents/documentXml.ts'
import { documentList, removeDocument } from '../../../wire/documents/recordDocuments.ts'
import { text } from '../texts.ts'
import { hostOf } from './documentAddress.ts'
import type { Edition, TakenBack } from './Edition.ts'
import { requestOf } from './readMetadata.ts'
import { noteDocument } from './recordDocuments.ts'
import { ownerOf, type Served } from './ZynPlugin.ts'

export type Removal =
  /** `id`: the server's own, also for one that was waiting on the phone when its user opened it. */
  | { isGone: true; id?: string }
  /** Nothing more to say where the user knows why. */
  | { isGone: false; message: string }

interface Manner {
  /** Begins what is said where the server doesn't do it. */
  failed?: string
  /** Comes in its place. */
  replacement?: AttachedDocument
}

/** Takes a document from its record. */
export async function removeAttached(plugin: Served, document: AttachedDocument, manner: Manner = {}): Promise<Removal> {
  const { failed = '', replacement } = manner
  const { edition } = plugin
  const taken = document.id.startsWith('#') ? await takeBack(edition, document.id) : ({ kind: 'arrived', id: document.id } as const)
  if (taken.kind === 'unanswered') return { isGone: false, message: failed + text.notYetDeleted }
  // Colleagues would see neither, and if the phone were lost, both would be.
  if (taken.kind === 'arrived' && replacement?.id.startsWith('#')) return { isGone: false, message: text.staysUntilSent }
  // What has waited here may have reached the server since it was drawn.
  const removed = taken.kind === 'arrived' ? { ...document, id: taken.id } : document
  const message = taken.kind === 'arrived' ? await removeFromServer(plugin, taken.id, failed) : undefined
  if (message !== undefined) return { isGone: false, message }
  if (taken.kind === 'arrived') await edition.waiting?.forget(ownerOf(plugin), taken.id)
  noteDocument(plugin, { removed })
  return { isGone: true, id: removed.id }
}

const takeBack = async ({ waiting }: Edition, id: string): Promise<TakenBack> =>
  waiting ? busy(text.deleting, (until) => waiting.takeBack(id, until), new AbortController()) : { kind: 'unanswered' }

async function removeFromServer(plugin: Served, id: string, failed: string): Promise<string | undefined> {
  const manner = { server: hostOf(plugin), busy: text.deleting, unsure: text.maybeDeleted }
  const answer = await plugin.edition.change(removeDocument, { ...ownerOf(plugin), id }, manner)
  const isUnknown = answer.kind === 'unknown' || (answer.kind === 'reply' && answer.reply === 'kept')
  if (isUnknown && (await isGone(plugin, id))) return undefined
  if (answer.kind === 'unknown') return answer.message
  if (answer.kind !== 'reply') return 'message' in answer ? failed + answer.message : ''
  return { removed: undefined, kept: text.notDeleted, 'no rights': text.noRights }[answer.reply]
}

/** The server can't delete what a colleague has deleted before, or its user himself, who hasn't heard the answer. */
async function isGone(plugin: Served, id: string): Promise<boolean> {
  const answer = await plugin.edition.ask(documentList, requestOf(plugin.settings), { server: hostOf(plugin), busy: text.deleting })
  return answer.kind === 'reply' && !answer.reply.some((one) => one.id === id && !isDeleted(one))
}
