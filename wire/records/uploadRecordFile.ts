import { readXml, textOf } from '../../kit/texts/xml.ts'
import { type DocumentOptions, optionParameters } from '../documents/addDocument.ts'
import type { Exchange } from '../exchange.ts'
import { readPlainYes } from '../yesOrNo.ts'

/** A file of a record. */
interface Upload {
  content: Blob
  /** Of the phone's own making. A file that comes twice because its first answer was lost is known by it. */
  localId: string
  name: string
  type: string
  documentType: string
  object: string
  refSeries: string
  /** The key of the record. */
  refId: string
  /** Of a document that its user has described, and what else he has said of it. */
  description?: string
  options?: DocumentOptions
}

/**
 * The bytes are the body, and all that is known of them stands in the address. The answer is the id by which the server knows the file; empty
 * where it only says yes.
 */
export const uploadRecordFile: Exchange<Upload, string> = {
  needs: 'proof',
  changes: 'once',
  method: 'POST',
  path: '/vetra/WebWXPDocumentHandlerServlet',
  content: ({ content }) => content,
  parameters: ({ localId, name, type, documentType, object, refSeries, refId, description, options }) => ({
    ...(options && optionParameters(options)),
    ACTION: 'UPLOAD_FILE_BYTES',
    FILE_NAME: name,
    FILE_TYPE: type,
    DOC_TYPE: documentType,
    OBJ_NAME: object,
    REF_SER: refSeries,
    REF_ID: refId,
    LOCAL_ID: localId,
    REF_DESCR: description,
  }),
  read(text) {
    const root = readXml(text)
    const id = root ? textOf(root, 'doc_id').trim() : ''
    if (!id) readPlainYes(text)
    return id
  },
}
