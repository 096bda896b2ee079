import { type AttachedDocument, isDeleted } from '../../../wire/documents/documentXml.ts'
import { documentList, removeDocument } from '../../../wire/documents/recordDocuments.ts'
import { text } from '../texts.ts'
import { hostOf } from './documentAddress.ts'
import { requestOf } from './readMetadata.ts'
import { noteDocument } from './recordDocuments.ts'
import { ownerOf, type Served } from './ZynPlugin.ts'

/** Nothing more to say where the user knows why. */
export type Removal = { isGone: true } | { isGone: false; message: string }

/** Takes a document from its record. `failed` begins what is said where nobody answers. */
export async function removeAttached(plugin: Served, document: AttachedDocument, failed = ''): Promise<Removal> {
  // What has waited here may have reached the server since it was drawn.
  const id = document.id.startsWith('#') ? await plugin.edition.waiting?.arrivedAs(document.id) : document.id
  const message = await (id ? removeFromServer(plugin, id, failed) : removeWaiting(plugin, document))
  if (message !== undefined) return { isGone: false, message }
  noteDocument(plugin, { removed: document })
  return { isGone: true }
}

const removeWaiting = async ({ edition }: Served, { id }: AttachedDocument): Promise<string | undefined> =>
  (await edition.waiting?.remove(id)) ? undefined : text.notDeleted

async function removeFromServer(plugin: Served, id: string, failed: string): Promise<string | undefined> {
  const answer = await plugin.edition.ask(removeDocument, { ...ownerOf(plugin), id }, { server: hostOf(plugin), busy: text.deleting })
  if (answer.kind === 'refused') return answer.message
  if (answer.kind === 'failed') return failed + answer.message
  if (answer.kind !== 'reply') return ''
  if (answer.reply === 'kept' && (await isGone(plugin, id))) return undefined
  return { removed: undefined, kept: text.notDeleted, 'no rights': text.noRights }[answer.reply]
}

/** The server can't delete what a colleague has deleted before, or its user himself, who hasn't heard the answer. */
async function isGone(plugin: Served, id: string): Promise<boolean> {
  const answer = await plugin.edition.ask(documentList, requestOf(plugin.settings), { server: hostOf(plugin), busy: text.deleting })
  return answer.kind === 'reply' && !answer.reply.some((one) => one.id === id && !isDeleted(one))
}
