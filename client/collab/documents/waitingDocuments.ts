/*
 * Reads and removes documents kept in ContentCache on the phone, and hands them out in the form
 * that documents of the server have. Outside, their ids begin with "#"; each lookup takes that
 * off, since the cache knows them by the bare local id.
 */
import { logged } from '../../../kit/log.ts'
import { makeDocument } from '../../../wire/documents/documentXml.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import type { OfflineAttachmentRecord } from '../../device/caches/OfflineAttachmentRecord.ts'
import { forgetAttachments } from '../../offline/sending/syncAttachment.ts'
import { keepDocument } from './adding/keepDocument.ts'
import type { WaitingDocuments } from './Edition.ts'

/**
 * "#17" becomes "17"; an id without the mark stays as it is.
 */
const localId = (id: string): string => id.replace(/^#/, '')
const recordOf = async (id: string): Promise<OfflineAttachmentRecord | undefined> => (await ContentCache.recordsOf([localId(id)]))[0]

/** Documents that lie on this phone until they can be sent. */
export const waitingDocuments: WaitingDocuments = {
  async of({ object, refId }) {
    // Without a refId the cache isn't asked, and a lookup that yields nothing gives an empty list.
    const records = (refId && (await logged('waitingDocuments', 'of', () => ContentCache.waitingFor(object, refId)))) || []
    return records.map(({ local_id, file_name, file_type, doc_type, description }) =>
      makeDocument({ id: `#${local_id}`, name: file_name, type: file_type, documentType: doc_type, description }),
    )
  },
  keep: keepDocument,
  async contentOf(id) {
    const record = await recordOf(id)
    return record && ContentCache.find([record.local_id], record.file_name)
  },
  // An empty doc_id counts as none.
  arrivedAs: async (id) => (await recordOf(id))?.doc_id || undefined,
  async remove(id) {
    // One that the phone doesn't know any more has gone to the server.
    if (!(await recordOf(id)) || !(await forgetAttachments([localId(id)]))) return false
    // The cache lets go only after forgetAttachments has agreed.
    await ContentCache.remove([localId(id)])
    return true
  },
}
