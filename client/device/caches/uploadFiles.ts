import { debug } from '../../../kit/log.ts'
import { type AttachedDocument, findNewest } from '../../../wire/documents/documentXml.ts'
import { type DocumentOwner, documentList } from '../../../wire/documents/recordDocuments.ts'
import { uploadRecordFile } from '../../../wire/records/uploadRecordFile.ts'
import { hasDecided } from '../../../wire/refusal.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { text } from '../texts.ts'
import type { FileCache, OfflineAttachmentRecord } from './OfflineAttachmentRecord.ts'

/** Notes what has become of a file in its record, which may have changed during the upload. False: the phone doesn't have the file any more. */
export type Note = (localId: string, news: Partial<OfflineAttachmentRecord>) => Promise<boolean>

export interface UploadManner {
  until?: AbortSignal
  /** Sends files again that the server has refused before. */
  again?: boolean
  /** Asked before each file, and told while one is moving. False: no further file is sent. */
  mayGoOn?(isMoving: boolean): Promise<boolean>
  /** Asked after a file without an answer: one that the server never answers, though it is there, holds up no others. */
  isServerThere?(): Promise<boolean>
}

export interface Uploads {
  /** Ids of files that have arrived. */
  settled: string[]
  /** Nobody has answered: the files that are left may arrive a little later. */
  isSilent: boolean
}

/** `left`: the file waits for something else, such as a look of its user. `over`: without network or session none would arrive. */
type Fate = 'arrived' | 'left' | 'silent' | 'over'

/** Uploads these files, each in a turn of its own: whoever deletes a file that is on its way waits for this one alone. */
export async function uploadFiles(
  inTurn: (work: (cache: FileCache) => Promise<Fate>) => Promise<Fate>,
  localIds: readonly string[],
  note: Note,
  manner: UploadManner,
): Promise<Uploads> {
  const settled: string[] = []
  let isSilent = false
  for (const localId of localIds) {
    const fate = await inTurn((cache) => uploadOne(cache, localId, note, manner))
    if (fate === 'arrived') settled.push(localId)
    if (fate === 'silent') isSilent = true
    if (fate === 'over' || (fate === 'silent' && !(await manner.isServerThere?.()))) break
  }
  return { settled, isSilent }
}

async function uploadOne(cache: FileCache, localId: string, note: Note, { until, again, mayGoOn }: UploadManner): Promise<Fate> {
  if (until?.aborted || (await mayGoOn?.(false)) === false) return 'over'
  const record = await cache.read(localId)
  if (!record) return 'left'
  if (record.sync_status === '1') {
    debug(`${cache.name}:: Skip file for local id [${localId}]`)
    return 'arrived'
  }
  if (record.refusal !== undefined && !again) return 'left'
  // Some web views lose a file and keep its record. Where it can be read again, it goes with the next run that its user begins.
  const file = await describe(cache, record).catch(() => undefined)
  if (!file) {
    await note(localId, { refusal: text.unreadable }).catch(() => {}) // some write the file anew with its record
    return 'left'
  }
  const manner = { busy: false, unattended: true, signal: until } as const
  const older = record.is_sent ? record.older : await findNamesakes(file, manner)
  // Its user may have deleted it just now. From here on he can't do so without the server. A full phone can't note that, but would stay full
  // if nothing left it.
  if (!(await note(localId, { is_sent: true, older }).catch(() => true))) return 'left'
  const moved = (): void => void mayGoOn?.(true)
  const answer = await ask(uploadRecordFile, file, { ...manner, moved })
  const document =
    answer.kind === 'reply'
      ? answer.reply || (await findId(file, older ?? '', manner))
      : hasSpoken(answer) && (await findId(file, older, manner))
  if (answer.kind === 'reply' || document) {
    await note(localId, { sync_status: '1', doc_id: document || '', last_used: Date.now(), refusal: undefined, is_sent: false })
    return 'arrived'
  }
  debug(`Fail::uploadFileFromDevice localID[${localId} ${'message' in answer ? answer.message : answer.kind}]`)
  const refusal = refusalOf(answer)
  // A file that the server doesn't take must not hold up the others.
  if (refusal !== undefined) {
    // Of an earlier sending that wasn't answered only a named refusal says anything: the server knows the file if it has kept it then.
    const isNamed = answer.kind === 'refused' && answer.errors.length > 0
    await note(localId, { refusal, is_sent: record.is_sent && !isNamed })
    return 'left'
  }
  const hasLeft = answer.kind === 'failed' ? !answer.isUnsent : answer.kind === 'not sent' && answer.why === 'aborted'
  if (!hasLeft) await note(localId, { is_sent: record.is_sent })
  return answer.kind === 'failed' ? 'silent' : 'over'
}

/** Neither yes nor no: the server may have taken the file all the same. */
const hasSpoken = (answer: Answer<unknown>): boolean => answer.kind === 'failed' && answer.status === 200

type Named = DocumentOwner & { name: string }

/** What the server has of the file's record; nothing where it doesn't say. */
async function listFor(file: Named, manner: Manner): Promise<readonly AttachedDocument[] | undefined> {
  const answer = await ask(documentList, file, manner)
  return answer.kind === 'reply' ? answer.reply : undefined
}

const findNamesakes = async (file: Named, manner: Manner): Promise<string | undefined> =>
  (await listFor(file, manner))
    ?.filter(({ name }) => name === file.name)
    .map(({ id }) => id)
    .join()

/**
 * The id that the server has given a file, where only the list of its record tells: that of the newest one of its name which isn't `older`.
 * Without it nobody could delete the file from here.
 */
async function findId(file: Named, older: string | undefined, manner: Manner): Promise<string | undefined> {
  if (older === undefined) return undefined
  return findNewest((await listFor(file, manner)) ?? [], file.name, older.split(','))?.id
}

/** Why the server doesn't take a file; empty where it only gives a status, as some do for files that are too large. */
function refusalOf(answer: Answer<unknown>): string | undefined {
  if (answer.kind === 'refused') return answer.message
  return answer.kind === 'failed' && hasDecided(answer.status) ? '' : undefined
}

async function describe(cache: FileCache, record: OfflineAttachmentRecord) {
  const content = await cache.contentOf(record)
  await content.slice(0, 1).arrayBuffer() // throws where it can't be read
  return {
    content,
    localId: record.local_id,
    name: record.file_name,
    type: record.file_type,
    documentType: record.doc_type,
    object: record.obj_name,
    refSeries: record.ref_ser,
    refId: record.ref_id,
    description: record.description,
    options: record.options,
  }
}
