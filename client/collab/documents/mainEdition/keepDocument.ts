import type { ChosenDocument } from '../../../../wire/documents/addDocument.ts'
import { type AttachedDocument, makeDocument } from '../../../../wire/documents/documentXml.ts'
import { ContentCache } from '../../../device/caches/ContentCache.ts'
import { autoSync } from '../../../offline/sending/autoSync.ts'
import { noteAttachments } from '../../../offline/sending/keepAttachments.ts'
import { text } from '../../texts.ts'

/** Keeps a document on the phone, with what was said of it, until it can be sent; throws where there is no room. */
export async function keepDocument(content: Blob, given: ChosenDocument): Promise<AttachedDocument> {
  const { object, refSeries, refId, name, type, documentType, localId, description = '', ...options } = given
  await ContentCache.addFileRecord({
    ...{ local_id: localId, content, file_name: name, file_type: type, doc_type: documentType },
    ...{ obj_name: object, ref_ser: refSeries, ref_id: refId, description, options },
  })
  if (refId && !(await noteAttachments(object, localId, refId, [localId]))) {
    await ContentCache.remove([localId])
    throw new Error(text.noRoom)
  }
  // Without an answer the next try may come soon.
  if (refId) void autoSync()
  return makeDocument({ id: `#${localId}`, name, type, documentType, description })
}
