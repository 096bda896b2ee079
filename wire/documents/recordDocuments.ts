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
  method: 'POST',
  path: ({ isViewOnly }) => documentServlet(isViewOnly),
  parameters: ({ enterprise = '', more, ...owner }) => ({
    ...more,
    ...nameOwner(owner),
    ENTERPRISE: enterprise,
    ACTION: 'DOCUMENT_GET_DATA',
  }),
  read: (text) => (text.trim() ? readDocuments(text) : []),
}

const removals = {
  'Deleted Successfully': 'removed',
  'Deleted Failure': 'kept',
  'Error : Insufficient Privileges': 'no rights',
} as const
export type Removal = (typeof removals)[keyof typeof removals]

export const removeDocument: Change<DocumentOwner & { id: string }, Removal> = {
  changes: true,
  method: 'POST',
  path: documentServlet(),
  parameters: ({ id, ...owner }) => ({ ACTION: 'REMOVE_ATTACHMENT', DOC_ID: id, ...nameOwner(owner) }),
  read(text) {
    const said = Object.entries(removals).find(([words]) => text.includes(words))
    // Whatever else answers here has deleted nothing.
    if (!said) throw new Error('No result of a removal.')
    return said[1]
  },
}
