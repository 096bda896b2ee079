import type { Change, Exchange } from '../exchange.ts'
import { documentServlet } from './documentPath.ts'
import { type AttachedDocument, readDocuments } from './documentXml.ts'

/** The record whose documents are meant. */
export interface DocumentOwner {
  object: string
  refSeries: string
  /** The key of the record. */
  refId: string
}

export interface DocumentRequest extends DocumentOwner {
  enterprise?: string
  isViewOnly?: boolean
  /** Further parameters of whoever asks; those that the request has itself stay as they are. */
  more?: Record<string, string>
}

const nameOwner = ({ object, refSeries, refId }: DocumentOwner) => ({ OBJ_NAME: object, REF_SER: refSeries, REF_ID: refId })

/** All documents that the server has of a record. */
export const documentList: Exchange<DocumentRequest, AttachedDocument[]> = {
  needs: 'proof',
  method: 'POST',
  path: ({ isViewOnly }) => documentServlet(isViewOnly),
  parameters: ({ enterprise = '', more, ...owner }) => ({
    ...more,
    ...nameOwner(owner),
    ENTERPRISE: enterprise,
    ACTION: 'DOCUMENT_GET_DATA',
  }),
  read: readDocuments,
}

type Removal = 'removed' | 'kept' | 'no rights'

export const removeDocument: Change<DocumentOwner & { id: string }, Removal> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path: documentServlet(),
  parameters: ({ id, ...owner }) => ({ ACTION: 'REMOVE_ATTACHMENT', DOC_ID: id, ...nameOwner(owner) }),
  readOwn: (text) =>
    text.includes('Deleted Failure') ? 'kept' : text.includes('Error : Insufficient Privileges') ? 'no rights' : undefined,
  read(text) {
    if (!text.includes('Deleted Successfully')) throw new Error('Neither deleted nor kept.')
    return 'removed'
  },
}
