import { errorText, logged } from '../../../../kit/log.ts'
import { beginWait } from '../../../../kit/popups/busy.ts'
import type { FetchManner } from '../../../../kit/requests/fetchFile.ts'
import { SignedOut } from '../../../../kit/requests/fetchFile.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { text } from '../../texts.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { documentAddress } from '../documentAddress.ts'
import type { Served } from '../ZynPlugin.ts'
import { drawDownload } from './drawDownload.ts'
import { pageNumbers } from './pageNumbers.ts'

/** Whether phones have a viewer of their own for it. */
export const opensOnPhone = ({ edition }: Served, { type }: Pick<AttachedDocument, 'type'>): boolean =>
  edition.phoneKinds.some((kind) => kind === contentTypeOf(edition, type))

type Named = Pick<AttachedDocument, 'id' | 'name' | 'type'>

export async function findCopy(plugin: Served, document: Named, manner: FetchManner): Promise<string> {
  const { copies, waiting } = plugin.edition
  const { id, type } = document
  const known = await copies.find(document)
  if (known) return known
  if (!id.startsWith('#')) return copies.fetch(documentAddress(plugin, id, type), document, manner)
  const content = await waiting?.contentOf(id)
  if (!content) throw new Error(text.notHere)
  return copies.keep(content, document)
}

/** Brings documents to the phone before anybody opens them. What doesn't come now comes when it is opened. */
export async function fetchAhead(plugin: Served, documents: readonly Named[], signal: AbortSignal): Promise<void> {
  for (const one of documents) {
    if (signal.aborted) return
    if (opensOnPhone(plugin, one)) await logged('openOnPhone', 'fetchAhead', () => findCopy(plugin, one, { signal }))
  }
}

const aMoment = 1000

/**
 * Opens a document in the phone's own viewer. Gives back when, in milliseconds: that names the log which the viewer leaves. Nothing where it
 * couldn't be opened, and its user knows why. `answered`: the viewer has answered; a player does that when it is closed.
 */
export async function openOnPhone(plugin: Served, document: AttachedDocument, answered?: () => void): Promise<number | undefined> {
  const { edition } = plugin
  const kind = contentTypeOf(edition, document.type)
  const openedAt = Date.now()
  const stop = new AbortController()
  const { signal } = stop
  const { element, moved } = drawDownload(() => stop.abort())
  const failed = (error: unknown): undefined => {
    if (!(error instanceof SignedOut || signal.aborted)) void edition.say(errorText(error))
  }
  const open = async (): Promise<number | undefined> => {
    const copy = await findCopy(plugin, document, { signal, moved })
    const opened = edition
      .openFile(copy, kind && kind !== 'ZIP' ? kind : 'HTML', document.name, String(openedAt), pageNumbers(document.pages))
      .then(() => {
        answered?.()
        return openedAt
      }, failed)
    element.hidden = true // nothing is left to be cancelled
    // Players answer when they are closed, some viewers at once, others never: a second press must wait until their window has come.
    const hasCome = new Promise<number>((go) => setTimeout(go, aMoment, openedAt))
    return Promise.race([hasCome, opened.then((at) => at && hasCome)])
  }
  const { end } = beginWait(text.downloading + document.name, element)
  return open().catch(failed).finally(end)
}
