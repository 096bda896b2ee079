import { endingWith } from '../../../../kit/endingWith.ts'
import { errorText, logged } from '../../../../kit/log.ts'
import { readFile } from '../../../../kit/readFile.ts'
import { type ChosenDocument, linkDocument, uploadChosenDocument } from '../../../../wire/documents/addDocument.ts'
import { sendChosenFile } from '../../../../wire/documents/chosenFile.ts'
import { type AttachedDocument, findNewest, isDeleted } from '../../../../wire/documents/documentXml.ts'
import { documentList } from '../../../../wire/documents/recordDocuments.ts'
import { hasDecided } from '../../../../wire/refusal.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import { text as core } from '../../../core/texts.ts'
import { text } from '../../texts.ts'
import { answerWithin } from '../answerWithin.ts'
import type { ContentPlugin } from '../ContentPlugin.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { documentAddress, hostOf } from '../documentAddress.ts'
import type { ChangeOutcome, Outcome } from '../Edition.ts'
import { requestOf } from '../readMetadata.ts'
import { keptList, noteDocument } from '../recordDocuments.ts'
import type { DoneEvent } from '../ZynPlugin.ts'
import type { ChosenFile } from './ChosenFile.ts'
import { inTurn } from './inTurn.ts'
import { uploadProfileImage } from './uploadProfileImage.ts'

export interface Run {
  documentType: string
  /** The first file that arrives takes its place. */
  replaced?: AttachedDocument
  /** Hears which file is on its way, and how much of it has left. */
  moved?(file: ChosenFile, percent: number): void
  arrived?(file: ChosenFile): void
  /** Aborted when the user gives the file up. It still arrives where the server has been told already what it belongs to. */
  signalOf?(file: ChosenFile): AbortSignal | undefined
  /** Aborted when the user has waited long enough for a silent server. */
  until?: AbortSignal
  /** Aborted when he has left, and given up what isn't at the server by then: a colleague may work here soon, and send it as his own. */
  left?: AbortSignal
}

/** A file that has not arrived. Nothing more to say where the user knows why. */
export interface Failure {
  file: ChosenFile
  error: string
}

/** What becomes of a file: it has arrived, or waits on the phone; the server doesn't take it; or the same would happen to all others. */
type End = { document: AttachedDocument } | { error: string; isLast: boolean }

/** Sends files one after another and tells the plugin of each that has arrived; gives back the others. */
export async function uploadDocuments(plugin: ContentPlugin, files: readonly ChosenFile[], run: Run): Promise<Failure[]> {
  if (plugin.settings.isProfileImage) return files[0] ? uploadProfileImage(plugin, files[0], run) : []
  const failures: Failure[] = []
  let { replaced } = run
  let waits = plugin.isOffline
  for (const [index, file] of files.entries()) {
    const givenUp = run.signalOf?.(file)
    if (run.left?.aborted) break
    if (givenUp?.aborted) continue
    run.moved?.(file, 0)
    const end = await bring(plugin, file, run, waits)
    if ('document' in end) {
      const { document } = end
      // Where nobody answers, the user needn't wait for that again.
      waits ||= document.id.startsWith('#')
      const content = await contentFor(plugin, file, document)
      const event: DoneEvent = replaced
        ? { action: 'REPLACE', document, content, previous: replaced }
        : { action: 'ADD', document, content }
      replaced = undefined
      noteDocument(plugin, { added: document })
      // What page scripts make of it must not hold up the other files.
      logged('GenericHandler', 'handle', () => plugin.done(event))
      run.arrived?.(file)
      continue
    }
    if (givenUp?.aborted) continue
    failures.push({ file, error: end.error })
    if (end.isLast) return [...failures, ...files.slice(index + 1).map((left) => ({ file: left, error: end.error }))]
  }
  return failures
}

/** Until a file with which nothing happens any more is left to the phone, which sends it later. In milliseconds. */
const patience = 30_000

async function bring(plugin: ContentPlugin, file: ChosenFile, run: Run, waits: boolean): Promise<End> {
  const given = describe(plugin, file, run.documentType)
  const keep = keeperFor(plugin, file)
  if (waits && keep) return keep(given)
  const before = keptList(plugin)
  const { outcome, isSent } = (await inTurn(() => send(plugin, file, given, run, keep && patience), run.until)) ?? unsent
  if (run.left?.aborted && outcome.kind !== 'reply') return { error: '', isLast: true }
  const find = async (isLast: boolean, says = ''): Promise<End> => {
    const added = await findAdded(plugin, given.name, file.libraryId, before, run.until)
    return added ? { document: asGiven(added, given) } : { error: `${says}\n${text.maybeArrived}`.trim(), isLast }
  }
  switch (outcome.kind) {
    case 'reply':
      return outcome.reply ? { document: asGiven(outcome.reply, given) } : find(false)
    case 'refused':
      return { error: outcome.message, isLast: false }
    case 'failed':
    case 'not done':
    case 'unknown':
      // Most say no with a bare status when a file is too large for them.
      if (hasDecided(outcome.status)) return { error: text.notTaken, isLast: false }
      if (keep) return keep(given, isSent)
      return isSent ? find(true, outcome.says) : { error: outcome.message || core.noConnection, isLast: true }
    default:
      return { error: run.until?.aborted ? text.maybeArrived : '', isLast: true }
  }
}

/** Some servers answer with nothing but the id. */
const asGiven = (added: AttachedDocument, { name, type, documentType, description = '' }: ChosenDocument): AttachedDocument => ({
  ...added,
  name: added.name || name,
  type: added.type || type,
  documentType,
  deleted: 'N',
  description,
})

/**
 * A server may have taken a document without a word of what it is now, or its answer was lost: then its list tells. Of one that stood there
 * `before` nobody knows whether it is the same; nor of any, where it isn't known what stood there.
 */
async function findAdded(
  plugin: ContentPlugin,
  name: string,
  libraryId?: string,
  before?: readonly AttachedDocument[],
  signal?: AbortSignal,
): Promise<AttachedDocument | undefined> {
  const answer = await plugin.edition.ask(documentList, requestOf(plugin.settings), { server: hostOf(plugin), busy: false, signal })
  if (answer.kind !== 'reply') return undefined
  const there = answer.reply
  if (libraryId) return there.find((one) => one.id === libraryId && !isDeleted(one))
  return findNewest(
    there,
    name,
    (before ?? there).map(({ id }) => id),
  )
}

function describe({ edition, settings }: ContentPlugin, file: ChosenFile, documentType: string): ChosenDocument {
  const { localId, description, expiryDate, mayDownload } = file
  const type = getFileExtension(file.name) || file.name
  return {
    object: settings.object,
    refSeries: settings.refSeries,
    refId: settings.refId,
    linkOption: settings.linkOption,
    more: settings.extraParams,
    name: edition.nameFor?.(type) ?? file.name,
    type,
    documentType,
    localId,
    ...(settings.description !== 'none' && { description }),
    ...(settings.asksExpiryDate && { expiryDate }),
    ...(settings.asksDownload && { mayDownload }),
  }
}

interface Sent {
  outcome: Outcome<AttachedDocument | undefined> | ChangeOutcome<AttachedDocument | undefined>
  /** The server has been told whose document it is: it may belong to the record, whatever is heard of it. */
  isSent: boolean
}

/** Its user didn't want to wait for the files of others. */
const unsent: Sent = { outcome: { kind: 'failed', status: 0, message: '' }, isSent: false }

async function send(
  { edition, settings }: ContentPlugin,
  file: ChosenFile,
  given: ChosenDocument,
  { moved, signalOf, until }: Run,
  patience?: number,
): Promise<Sent> {
  const manner = { server: hostOf({ edition, settings }), busy: false } as const
  const { content } = file
  if (!content) {
    const linked = { ...given, id: file.libraryId ?? '' }
    return { outcome: await edition.change(linkDocument, linked, { ...manner, signal: until, unsure: text.maybeArrived }), isSent: true }
  }
  const received = await answerWithin(
    patience,
    (late, stirs) => {
      const stop = endingWith(late)
      const givenUp = signalOf?.(file)
      givenUp?.addEventListener('abort', () => stop.abort(), { signal: stop.signal })
      if (givenUp?.aborted) stop.abort()
      const follow = (sent: number, of: number): void => {
        stirs()
        moved?.(file, of && (sent / of) * 100)
      }
      const chosen = { file: new File([content], given.name, { type: content.type }), parameters: edition.fileParameters }
      return edition.ask(sendChosenFile, chosen, { ...manner, signal: stop.signal, moved: follow })
    },
    until,
  )
  if (received.kind !== 'reply') return { outcome: received, isSent: false }
  const outcome = await answerWithin(patience, (signal) => edition.ask(uploadChosenDocument, given, { ...manner, signal }), until)
  return { outcome, isSent: outcome.kind !== 'failed' || !outcome.isUnsent }
}

/** A page of the server has no place where files could wait; nor would anybody send a file whose record has no key, unless its owner has said so. */
function keeperFor({ edition: { waiting }, settings, isOffline }: ContentPlugin, { content }: ChosenFile) {
  if (!waiting || !content || settings.isHosted || !(isOffline || settings.refId)) return undefined
  return async (given: ChosenDocument, isSent = false): Promise<End> => {
    try {
      return { document: await waiting.keep(content, given, isSent) }
    } catch (error) {
      return { error: text.notKept + errorText(error), isLast: true }
    }
  }
}

/** Where whoever hears of a new document can have its picture at once. */
async function contentFor(plugin: ContentPlugin, { content }: ChosenFile, { id, type }: AttachedDocument): Promise<string | undefined> {
  if (!content) return documentAddress(plugin, id, type)
  const isImage = contentTypeOf(plugin.edition, type) === 'IMAGE'
  return isImage ? logged('ContentPlugin', 'contentFor', () => readFile(content, 'DATA_URL')) : undefined
}
