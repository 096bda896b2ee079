import { DatabaseError } from '../../../../kit/stores/database.ts'
import type { ChosenDocument } from '../../../../wire/documents/addDocument.ts'
import { type AttachedDocument, makeDocument } from '../../../../wire/documents/documentXml.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import { pageUploadList } from '../../../offline/files/pageUploadList.ts'
import { offlineStore } from '../../../offline/queue/offlineStore.ts'
import { autoSync } from '../../../offline/sending/autoSync.ts'
import { noteAttachments } from '../../../offline/sending/keepAttachments.ts'
import { text } from '../../texts.ts'

/**
 * Keeps a document on the phone, with what was said of it, until it can be sent; throws where there is no room. `isSent`: the server may
 * have it already.
 */
export async function keepDocument(content: Blob, given: ChosenDocument, isSent = false): Promise<AttachedDocument> {
  const { object, refSeries, refId, name, type, documentType, localId, description = '', ...options } = given
  const file = {
    local_id: localId,
    content,
    file_name: name,
    file_type: type,
    doc_type: documentType,
    obj_name: object,
    ref_ser: refSeries,
    ref_id: refId,
    description,
    options,
    is_sent: isSent,
  }
  await ContentCache.addFileRecord(file).catch((error) => {
    // Most devices only say that they couldn't write.
    throw error instanceof DatabaseError && error.step === 'open' ? error : new Error(text.noRoom)
  })
  if (refId && !(await noteAttachments(object, localId, refId, [localId]))) {
    await ContentCache.remove([localId])
    throw new Error(text.noRoom)
  }
  // Without an answer the next try may come soon.
  if (refId) void autoSync()
  return makeDocument({ id: `#${localId}`, name, type, documentType, description })
}

/** Nobody leaves an entry open for that long without finishing it. */
const longestEntry = 7 * 24 * 3_600_000

/**
 * After the sign-in, what a phone has left that went off. Just after "Done" it has a document, but not its place on the list of what is to
 * be sent: it gets that now. What was added to an entry that its user had no time to finish belongs to no record, and goes some days later.
 */
export async function settleForgotten(): Promise<void> {
  if (!(await offlineStore.load())) return
  const isListed = (id: string): boolean =>
    pageUploadList.includes(id) || offlineStore.queue.some(({ attachments }) => attachments.includes(id))
  const forgotten = (await ContentCache.unsent()).filter(({ local_id }) => !isListed(local_id))
  for (const { obj_name, local_id, ref_id } of forgotten) if (ref_id) await noteAttachments(obj_name, local_id, ref_id, [local_id])
  // An entry that stands open in this page, over a sign-in or a holiday, has none from before the page was loaded.
  const ofNoRecord = forgotten.filter(({ ref_id, timestamp }) => !ref_id && timestamp < performance.timeOrigin - longestEntry)
  if (ofNoRecord.length) await ContentCache.remove(ofNoRecord.map(({ local_id }) => local_id))
}
