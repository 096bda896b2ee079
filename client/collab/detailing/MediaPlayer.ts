import { isOnline } from '../../../bridges/phone/network.ts'
import { readUsageLog } from '../../../bridges/phone/usageLog.ts'
import { logged } from '../../../kit/log.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { type ContentDocument, mappedContents } from '../../../wire/detailing/contents.ts'
import type { AttachedDocument } from '../../../wire/documents/documentXml.ts'
import { FeedbackDialog } from '../../core/frame/FeedbackDialog.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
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

/**
 * Shows a content to a customer, and ends when its user is back. Gives what the viewer has noted. Nothing: it couldn't be shown, and he
 * knows why, or nothing was noted.
 */
export async function playVideo(presentation: Presentation, until: AbortSignal): Promise<ViewerLog | undefined> {
  const plugin = contentsPlugin()
  const { edition, settings } = plugin
  const noPresentation = (): Promise<void> => edition.say(`${text.noPresentation}${presentation.name}.`)
  if (!presentation.id) return void noPresentation()
  const documents = (settings.isHosted ? await findMapped(presentation) : [presentation]).map(toDocument)
  const document = documents.find((one) => isShownBy(plugin, one))
  if (!document) return void edition.say(`${text.wrongFormat} ${documents[0]?.type ?? presentation.type}`)
  if (!isOnline() && !(await edition.copies.find(document))) return void noPresentation()

  const isFilm = contentTypeOf(edition, document.type) === 'VIDEO'
  const begun = new Date()
  const log = await (settings.isHosted ? showHere : showOnPhone)(plugin, document, until)
  if (!log) return undefined
  const feedback = isFilm ? await askFeedback(begun, until) : undefined
  const isNoted = Object.keys(log).length > 0
  if (isNoted || feedback)
    void logged('MediaPlayer', 'playVideo', async () =>
      tellUsage({ userId: session.user.userID, document, position: await findPosition(), log, feedback }),
    )
  return isNoted ? log : undefined
}

async function findMapped({ id, type }: ContentDocument): Promise<ContentDocument[]> {
  const answer = await ask(mappedContents, { id })
  return answer.kind === 'reply' && answer.reply.length ? answer.reply : [{ id, type }]
}

/** In a browser, with nothing noted. */
const showHere = (plugin: Served, document: AttachedDocument, until: AbortSignal): Promise<ViewerLog> =>
  new Promise((done) => {
    until.addEventListener('abort', () => done({}), { once: true })
    void openDocument(plugin, { document, mode: 'VIEW', beside: [document], until, closed: () => done({}) })
  })

/** Nothing where it couldn't be opened. */
async function showOnPhone(plugin: Served, shown: AttachedDocument, until: AbortSignal): Promise<ViewerLog | undefined> {
  const over = new AbortController()
  const isPlayed = ['VIDEO', 'ZIP'].includes(contentTypeOf(plugin.edition, shown.type) ?? '')
  // Other viewers answer as soon as they are opened.
  const at = await openOnPhone(plugin, shown, () => {
    if (isPlayed) over.abort()
  })
  if (!at) return undefined
  until.addEventListener('abort', () => over.abort(), { once: true })
  if (until.aborted) over.abort()
  await isBack(over)
  return readObject(await readUsageLog(String(at)).catch(() => '')) ?? {}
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
