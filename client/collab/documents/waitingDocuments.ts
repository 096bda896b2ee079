import { logged } from '../../../kit/log.ts'
import { makeDocument } from '../../../wire/documents/documentXml.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { forgetAttachments } from '../../offline/sending/syncAttachment.ts'
import { keepDocument } from './adding/keepDocument.ts'
import type { WaitingDocuments } from './Edition.ts'

const localId = (id: string): string => id.replace(/^#/, '')

/** Documents that lie on this phone until they can be sent. */
export const waitingDocuments: WaitingDocuments = {
  async of({ object, refId }) {
    const records = (refId && (await logged('waitingDocuments', 'of', () => ContentCache.waitingFor(object, refId)))) || []
    return records.map(({ local_id, file_name, file_type, doc_type, description }) =>
      makeDocument({ id: `#${local_id}`, name: file_name, type: file_type, documentType: doc_type, description }),
    )
  },
  keep: keepDocument,
  async contentOf(id) {
    const [record] = await ContentCache.recordsOf([localId(id)])
    return record && ContentCache.find([record.local_id], record.file_name)
  },
  async remove(id) {
    if (!(await forgetAttachments([localId(id)]))) return false
    await ContentCache.remove([localId(id)])
    return true
  },
}
