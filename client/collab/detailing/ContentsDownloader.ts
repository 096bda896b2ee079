import { isOnline } from '../../../bridges/phone/network.ts'
import { unpack } from '../../../bridges/phone/unzipper.ts'
import { logged } from '../../../kit/log.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { type ContentDocument, newContents } from '../../../wire/detailing/contents.ts'
import { type AttachedDocument, makeDocument } from '../../../wire/documents/documentXml.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { ZynDownloadInfo } from '../../device/downloads/ZynDownloadInfo.ts'
import { findCopy } from '../documents/viewer/openOnPhone.ts'
import type { Served } from '../documents/ZynPlugin.ts'
import { text } from '../texts.ts'
import { contentsPlugin, existingContents } from './contentsEdition.ts'

/** Wherever the client has heard of it, it has this name: under another one it would be fetched twice. */
export const toDocument = ({ id, type }: ContentDocument): AttachedDocument => makeDocument({ id, name: `${id}.${type}`, type })

interface Downloads {
  queue: ContentDocument[]
  isRunning: boolean
  /** Called whenever another document has come. */
  readonly watched: Set<() => void>
  readonly over: AbortController
}

const downloads = ofUser(
  (): Downloads => ({ queue: [], isRunning: false, watched: new Set(), over: new AbortController() }),
  ({ over }) => {
    over.abort()
    showNewContents('')
  },
)

/** Calls `changed` whenever the phone has another content. */
export function watchContents(changed: () => void, until: AbortSignal): void {
  const { watched } = downloads()
  watched.add(changed)
  until.addEventListener('abort', () => watched.delete(changed), { once: true })
}

/** Asks which contents the phone lacks, and offers them to its user. Nothing is fetched before he wants it. Gives back why that isn't known. */
export async function requestContentsList(): Promise<string | undefined> {
  const state = downloads()
  // A browser has them from the server.
  if (!isOnline() || session.hostedMode) return undefined
  const existing = await existingContents()
  const answer = await ask(newContents, { existing }, { busy: false, unattended: true })
  if (state.over.signal.aborted || state.isRunning) return undefined
  if (answer.kind === 'reply') state.queue = answer.reply.filter(({ id }) => !existing.split(':').includes(id))
  // What was found before is still offered.
  else if (!state.queue.length) return 'message' in answer ? text.noContentsList + answer.message : undefined
  showNewContents(state.queue.length ? text.newContents : '')
  return undefined
}

/** Ends with the notice that stands there. */
let noticed = new AbortController()

/** An empty text takes the notice away. */
export function showNewContents(notice: string): void {
  noticed.abort()
  noticed = new AbortController()
  ZynDownloadInfo.setPercent()
  ZynDownloadInfo.offerDownload(notice ? () => void downloadCollabFiles() : undefined)
  ZynDownloadInfo.setStatus(notice)
  if (!notice) return
  const { element } = ZynDownloadInfo
  // Over a page it covers what lies there: whoever goes on with something else finds it again among the brands. There it stays: the list
  // below it would move away under the finger.
  const goOn = ({ target }: Event): void => {
    if (element.parentElement === document.body && !element.contains(target as Node)) showNewContents('')
  }
  document.addEventListener('pointerdown', goOn, { signal: noticed.signal })
}

/** The last word stays until it has been read. */
const untilRead = 6000

/** Fetches what waits, one after another. What can't be had holds up no other: its user reads at the end how many are missing. */
export async function downloadCollabFiles(): Promise<void> {
  const state = downloads()
  if (state.isRunning || !state.queue.length) return
  state.isRunning = true
  noticed.abort()
  ZynDownloadInfo.offerDownload()
  const plugin = contentsPlugin()
  let missing = 0
  for (let next = state.queue.shift(); next; next = state.queue.shift()) {
    const isHere = await fetchContent(plugin, next, state.over.signal)
    if (state.over.signal.aborted) return
    if (!isHere) missing++
    for (const changed of state.watched) changed()
  }
  state.isRunning = false
  ZynDownloadInfo.setPercent()
  ZynDownloadInfo.setStatus(text.contentsHere + (missing ? fillIn(text.contentsMissing, missing) : ''))
  setTimeout(() => {
    if (!state.over.signal.aborted && !state.isRunning && !state.queue.length) showNewContents('')
  }, untilRead)
}

async function fetchContent(plugin: Served, content: ContentDocument, signal: AbortSignal): Promise<boolean> {
  ZynDownloadInfo.setPercent()
  ZynDownloadInfo.setStatus(fillIn(text.downloadingContent, content.type))
  const moved = (come: number, size: number): void => ZynDownloadInfo.setPercent(size ? Math.floor((come / size) * 100) : undefined)
  const path = await logged('ContentsDownloader', 'downloadCollabFiles', () => findCopy(plugin, toDocument(content), { signal, moved }))
  ZynDownloadInfo.setPercent()
  ZynDownloadInfo.setStatus(text.nextContent)
  if (path && /zip/i.test(content.type)) await logged('ContentsDownloader', 'extractZip', () => unpack(path))
  return path !== undefined
}
