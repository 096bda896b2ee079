import { debug } from '../../../kit/log.ts'
import { uploadFile } from '../../../wire/uploadFile.ts'
import { ask } from '../../core/ask.ts'
import type { FileCache, OfflineAttachmentRecord } from './OfflineAttachmentRecord.ts'

/** Notes what has become of a record, in whatever state it is by then. */
export type Note = (localId: string, news: Partial<OfflineAttachmentRecord>) => Promise<void>

/** Uploads these files one after another. Answers with the ids that needn't wait any longer. */
export async function uploadFiles(cache: FileCache, localIds: readonly string[], note: Note, until?: AbortSignal): Promise<string[]> {
  const settled: string[] = []
  for (const localId of localIds) {
    if (until?.aborted) break
    const record = await cache.read(localId)
    if (!record || record.sync_status === '1') {
      debug(`${cache.name}:: Skip file for local id [${localId}]`)
      settled.push(localId)
      continue
    }
    const answer = await ask(uploadFile, await describe(cache, record), { busy: false, signal: until })
    if (answer.kind === 'reply') {
      await note(localId, { sync_status: '1', doc_id: answer.reply.document, last_used: Date.now() })
      settled.push(localId)
      continue
    }
    debug(`Fail::uploadFileFromDevice localID[${localId} ${'message' in answer ? answer.message : answer.kind}]`)
    // A file that the server doesn't take must not hold up the others; without network or session none would arrive.
    if (answer.kind !== 'refused' && !(answer.kind === 'failed' && answer.status >= 400)) break
  }
  return settled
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
})
