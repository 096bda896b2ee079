import type { AttachedDocument } from '../../../wire/documents/documentXml.ts'
import { removeDocument } from '../../../wire/documents/recordDocuments.ts'
import { text } from '../texts.ts'
import { hostOf } from './documentAddress.ts'
import { noteDocument } from './recordDocuments.ts'
import { ownerOf, type Served } from './ZynPlugin.ts'

/** Nothing more to say where the user knows why. */
export type Removal = { isGone: true } | { isGone: false; message: string }

/** Takes a document from its record. `failed` begins what is said where nobody answers. */
export async function removeAttached(plugin: Served, document: AttachedDocument, failed = ''): Promise<Removal> {
  const message = await (document.id.startsWith('#') ? removeWaiting(plugin, document) : removeFromServer(plugin, document, failed))
  if (message !== undefined) return { isGone: false, message }
  noteDocument(plugin, { removed: document })
  return { isGone: true }
}

const removeWaiting = async ({ edition }: Served, { id }: AttachedDocument): Promise<string | undefined> =>
  (await edition.waiting?.remove(id)) ? undefined : text.notDeleted

async function removeFromServer(plugin: Served, { id }: AttachedDocument, failed: string): Promise<string | undefined> {
  const answer = await plugin.edition.ask(removeDocument, { ...ownerOf(plugin), id }, { server: hostOf(plugin), busy: text.deleting })
  if (answer.kind === 'refused') return answer.message
  if (answer.kind === 'failed') return failed + answer.message
  if (answer.kind !== 'reply') return ''
  return { removed: undefined, kept: text.notDeleted, 'no rights': text.noRights }[answer.reply]
}
