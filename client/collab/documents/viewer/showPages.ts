import { saveByBrowser } from '../../../../kit/saveByBrowser.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { extractedPath, preparePages, viewerPath } from '../../../../wire/documents/viewing.ts'
import { text } from '../../texts.ts'
import { type ContentType, contentTypeOf } from '../contentTypes.ts'
import { documentAddress, hostOf } from '../documentAddress.ts'
import type { Served } from '../ZynPlugin.ts'

const kinds: (ContentType | undefined)[] = ['PDF', 'OO_WORD', 'OO_SPREADSHEET', 'OO_PRESENTATTION', 'ZIP']

/** Whether the server can make pages of it for a browser. */
export const hasPages = ({ edition }: Served, { type }: AttachedDocument): boolean => kinds.includes(contentTypeOf(edition, type))

/** The address of the pages that the server has made of a document; nothing where its user knows why there are none, or gets it as a file. */
export async function findPages(plugin: Served, { id, type, name }: AttachedDocument): Promise<string | undefined> {
  const { edition, settings } = plugin
  const { enterprise, documentParam, isViewOnly } = settings
  const isPacked = contentTypeOf(edition, type) === 'ZIP'
  const server = hostOf(plugin)
  const wanted = { id, type, enterprise, documentParam, isViewOnly, isPacked }
  const answer = await edition.ask(preparePages, wanted, { server, busy: text.preparing })
  if (answer.kind === 'reply' && isPacked && answer.reply !== undefined) return server + extractedPath(id)
  if (answer.kind === 'reply' && answer.reply) return server + viewerPath(answer.reply)
  if (answer.kind === 'reply') saveByBrowser(documentAddress(plugin, id, type), name)
  else if ('message' in answer) await edition.say(answer.message)
  return undefined
}

/** Pages that came packed are somebody's own, and so may be whatever a page script names: they run without the rights of the client. */
export function showPages(plugin: Served, shown: AttachedDocument, address: string): HTMLIFrameElement {
  const frame = Object.assign(document.createElement('iframe'), { className: 'documentViewer', title: shown.name })
  const isServers = hasPages(plugin, shown) && contentTypeOf(plugin.edition, shown.type) !== 'ZIP'
  if (!isServers) frame.setAttribute('sandbox', 'allow-scripts')
  // The server's viewer offers them for a window of its own.
  frame.addEventListener('load', () => {
    for (const button of frame.contentDocument?.querySelectorAll<HTMLElement>('#presentation, #fullscreen') ?? []) button.hidden = true
  })
  frame.src = address
  return frame
}
