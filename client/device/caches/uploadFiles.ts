import { debug } from '../../../kit/log.ts'
import { uploadFile } from '../../../wire/records/uploadFile.ts'
import { hasDecided } from '../../../wire/refusal.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import type { FileCache, OfflineAttachmentRecord } from './OfflineAttachmentRecord.ts'

/** Notes what has become of a file in its record, which may have changed during the upload. */
export type Note = (localId: string, news: Partial<OfflineAttachmentRecord>) => Promise<void>

export interface UploadManner {
  until?: AbortSignal
  /** Sends files again that the server has refused before. */
  again?: boolean
  /** Asked before each file, and told while one is moving. False: no further file is sent. */
  mayGoOn?(isMoving: boolean): Promise<boolean>
}

export interface Uploads {
  /** Ids of files that have arrived. */
  settled: string[]
  /** Nobody has answered: the files that are left may arrive a little later. */
  isSilent: boolean
}

/** Uploads these files one after another. */
export async function uploadFiles(
  cache: FileCache,
  localIds: readonly string[],
  note: Note,
  { until, again, mayGoOn }: UploadManner,
): Promise<Uploads> {
  const settled: string[] = []
  for (const localId of localIds) {
    if (until?.aborted || (await mayGoOn?.(false)) === false) break
    const record = await cache.read(localId)
    if (!record) continue
    if (record.sync_status === '1') {
      debug(`${cache.name}:: Skip file for local id [${localId}]`)
      settled.push(localId)
      continue
    }
    if (record.refusal !== undefined && !again) continue
    const answer = await ask(uploadFile, await describe(cache, record), {
      busy: false,
      unattended: true,
      signal: until,
      moved: () => void mayGoOn?.(true),
    })
    if (answer.kind === 'reply') {
      await note(localId, { sync_status: '1', doc_id: answer.reply.document, last_used: Date.now(), refusal: undefined })
      settled.push(localId)
      continue
    }
    debug(`Fail::uploadFileFromDevice localID[${localId} ${'message' in answer ? answer.message : answer.kind}]`)
    const refusal = refusalOf(answer)
    // A file that the server doesn't take must not hold up the others; without network or session none would arrive.
    if (refusal === undefined) return { settled, isSilent: answer.kind === 'failed' }
    await note(localId, { refusal })
  }
  return { settled, isSilent: false }
}

/** Why the server doesn't take a file; empty where it only gives a status, as some do for files that are too large. */
function refusalOf(answer: Answer<unknown>): string | undefined {
  if (answer.kind === 'refused') return answer.message
  return answer.kind === 'failed' && hasDecided(answer.status) ? '' : undefined
}

const describe = async (cache: FileCache, record: OfflineAttachmentRecord) => ({
  content: await cache.contentOf(record),
  localId: record.local_id,
  name: record.file_name,
  type: record.file_type,
  documentType: record.doc_type,
  object: record.obj_name,
  refSeries: record.ref_ser,
  refId: record.ref_id,
  description: record.description,
  options: record.options,
})
