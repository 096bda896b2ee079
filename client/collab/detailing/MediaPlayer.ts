import { isOnline } from '../../../bridges/phone/network.ts'
import { readUsageLog } from '../../../bridges/phone/usageLog.ts'
import { logged } from '../../../kit/log.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { type ContentDocument, mappedContents } from '../../../wire/detailing/contents.ts'
import type { AttachedDocument } from '../../../wire/documents/documentXml.ts'
import { FeedbackDialog } from '../../core/frame/popups/FeedbackDialog.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { presentOwner } from '../../core/storage/userServers.ts'
import { contentTypeOf } from '../documents/contentTypes.ts'
import { openDocument } from '../documents/viewer/openDocument.ts'
import { openOnPhone, opensOnPhone } from '../documents/viewer/openOnPhone.ts'
import { findPosition } from '../documents/viewer/recordUsage.ts'
import { hasPages } from '../documents/viewer/showPages.ts'
import type { Served } from '../documents/ZynPlugin.ts'
import { text } from '../texts.ts'
import { toDocument } from './ContentsDownloader.ts'
import { contentsPlugin } from './contentsEdition.ts'
import { tellUsage } from './tellUsage.ts'

/** What the viewer has noted: an event and its time under each number. */
export type ViewerLog = Record<string, unknown>

/** A content, and what it presents. */
export interface Presentation extends ContentDocument {
  name: string
}

const isShownBy = (plugin: Served, document: AttachedDocument): boolean =>
  plugin.settings.isHosted
    ? ['IMAGE', 'VIDEO'].includes(contentTypeOf(plugin.edition, document.type) ?? '') || hasPages(plugin, document)
    : opensOnPhone(plugin, document)

export interface Shown {
  /** What the viewer has noted, once its user is back; nothing where it has noted nothing. */
  readonly log: Promise<ViewerLog | undefined>
}

/** Shows a content to a customer. Nothing where that can't be done, and its user knows why. */
export async function playVideo(presentation: Presentation, until: AbortSignal): Promise<Shown | undefined> {
  const plugin = contentsPlugin(presentation.name)
  const { edition, settings } = plugin
  const noPresentation = (): Promise<void> => edition.say(`${text.noPresentation}${presentation.name}.`)
  if (!presentation.id) return void noPresentation()
  const documents = (settings.isHosted ? await findMapped(presentation) : [presentation]).map(toDocument)
  const document = documents.find((one) => isShownBy(plugin, one))
  if (!document) return void edition.say(`${text.wrongFormat} ${documents[0]?.type ?? presentation.type}`)
  if (!isOnline() && !(await edition.copies.find(document))) return void noPresentation()

  const begun = new Date()
  const noted = settings.isHosted
    ? await showHere(plugin, { ...document, name: presentation.name }, until)
    : await showOnPhone(plugin, document, until)
  return noted && { log: tellShown(document, noted, contentTypeOf(edition, document.type) === 'VIDEO' ? begun : undefined, until) }
}

/** Has its user say what he thinks of a film, which has `begun` then, and tells the server how the content was used. */
async function tellShown(
  document: AttachedDocument,
  { log: noted, hasCome }: Opened,
  begun: Date | undefined,
  until: AbortSignal,
): Promise<ViewerLog | undefined> {
  // Phones take a while to find their position: it is there by the end of the film. By then a colleague may have the phone.
  const [userId, owner, place] = [session.user.userID, presentOwner(), findPosition()]
  const log = await noted
  const asking = begun && hasCome?.() !== false ? askFeedback(begun, until) : undefined
  const findMore = async () => ({ feedback: await asking, position: await place })
  void logged('MediaPlayer', 'playVideo', () => tellUsage({ userId, document, position: {}, log }, owner, findMore()))
  await asking
  return Object.keys(log).length > 0 ? log : undefined
}

async function findMapped({ id, type }: ContentDocument): Promise<ContentDocument[]> {
  const answer = await ask(mappedContents, { id })
  return answer.kind === 'reply' && answer.reply.length ? answer.reply : [{ id, type }]
}

interface Opened {
  log: Promise<ViewerLog>
  /** Whether there was something to see; phones' own players don't tell. */
  hasCome?(): boolean
}

/** In a browser nothing is noted. */
async function showHere(plugin: Served, document: AttachedDocument, until: AbortSignal): Promise<Opened | undefined> {
  let viewer: HTMLElement | undefined
  let hasCome = false
  const opened = (one: HTMLElement): void => {
    viewer = one
    // This event doesn't bubble.
    one.addEventListener('loadedmetadata', () => (hasCome = true), { capture: true, once: true })
  }
  await openDocument(plugin, { document, mode: 'VIEW', beside: [document], until, opened })
  if (!viewer) return undefined
  const closed = new Promise<void>((done) => viewer?.addEventListener('close', () => done(), { once: true }))
  return { log: closed.then(() => ({})), hasCome: () => hasCome }
}

async function showOnPhone(plugin: Served, shown: AttachedDocument, until: AbortSignal): Promise<Opened | undefined> {
  const over = new AbortController()
  const isPlayed = ['VIDEO', 'ZIP'].includes(contentTypeOf(plugin.edition, shown.type) ?? '')
  // Other viewers answer as soon as they are opened.
  const at = await openOnPhone(plugin, shown, () => {
    if (isPlayed) over.abort()
  })
  if (!at) return undefined
  until.addEventListener('abort', () => over.abort(), { once: true })
  if (until.aborted) over.abort()
  const readLog = async (): Promise<ViewerLog> => readObject(await readUsageLog(String(at)).catch(() => '')) ?? {}
  return { log: isBack(over).then(readLog) }
}

/** Some viewers tell nobody that they were closed. Whoever touches the client again has closed them. */
const isBack = (over: AbortController): Promise<void> =>
  new Promise((done) => {
    const { signal } = over
    if (signal.aborted) return done()
    signal.addEventListener('abort', () => done(), { once: true })
    for (const touch of ['pointerdown', 'keydown']) document.addEventListener(touch, () => over.abort(), { once: true, signal })
  })

/** Nothing: its user has closed the dialog without a word. */
const askFeedback = (begun: Date, until: AbortSignal): Promise<string | undefined> =>
  new Promise((done) => {
    if (until.aborted) return done(undefined)
    const dialog = new FeedbackDialog()
    dialog.startTime = [begun.getHours(), begun.getMinutes(), begun.getSeconds()].join(':')
    dialog.onEnd = (feedback) => done(feedback?.trim() || undefined)
    until.addEventListener('abort', () => done(undefined), { once: true })
    dialog.show(until)
  })
