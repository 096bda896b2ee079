import { logged } from '../../../../kit/log.ts'
import { type AttachedDocument, makeDocument } from '../../../../wire/documents/documentXml.ts'
import type { DocumentOwner } from '../../../../wire/documents/recordDocuments.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import type { OfflineAttachmentRecord } from '../../../device/caches/OfflineAttachmentRecord.ts'
import { forgetAttachments } from '../../../offline/sending/syncAttachment.ts'
import type { WaitingDocuments } from '../Edition.ts'
import { keepDocument } from './keepDocument.ts'

const localId = (id: string): string => id.replace(/^#/, '')
const recordOf = async (id: string): Promise<OfflineAttachmentRecord | undefined> => (await ContentCache.recordsOf([localId(id)]))[0]

const describe = ({ file_name, file_type, doc_type, description }: OfflineAttachmentRecord, id: string): AttachedDocument =>
  makeDocument({ id, name: file_name, type: file_type, documentType: doc_type, description })

const addedTo = async ({ object, refId }: DocumentOwner): Promise<OfflineAttachmentRecord[]> =>
  (refId && (await logged('waitingDocuments', 'addedTo', () => ContentCache.addedTo(object, refId)))) || []

/** Documents that lie on this phone until they can be sent. */
export const waitingDocuments: WaitingDocuments = {
  of: async (owner) =>
    (await addedTo(owner)).filter(({ sync_status }) => sync_status === '0').map((record) => describe(record, `#${record.local_id}`)),
  arrivedSince: async (owner, time) =>
    (await addedTo(owner))
      .filter(({ sync_status, doc_id, last_used }) => sync_status === '1' && doc_id && last_used > time)
      .map((record) => describe(record, record.doc_id)),
  keep: keepDocument,
  async contentOf(id) {
    const record = await recordOf(id)
    return record && ContentCache.find([record.local_id], record.file_name)
  },
  arrivedAs: async (id) => (await recordOf(id))?.doc_id || undefined,
  async remove(id) {
    // One that the phone doesn't know any more has gone to the server.
    if (!(await recordOf(id)) || !(await forgetAttachments([localId(id)]))) return false
    await ContentCache.remove([localId(id)])
    return true
  },
}
