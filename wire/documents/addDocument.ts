import type { Change, Exchange } from '../exchange.ts'
import { readPlainYes } from '../yesOrNo.ts'
import { documentServlet } from './documentPath.ts'
import { type AttachedDocument, readDocuments } from './documentXml.ts'
import type { DocumentOwner } from './recordDocuments.ts'

/** What a user says of a document that he adds. */
interface NewDocument extends DocumentOwner {
  name: string
  /** The ending of its name. */
  type: string
  documentType: string
  /** Nothing where none is asked for. */
  description?: string
}

export interface DocumentOptions {
  /** How the document belongs to its record: "BOTH". */
  linkOption: string
  /** In the server's own writing; empty for one that doesn't expire. */
  expiryDate?: string
  /** Whether others may keep a copy; "2" for yes, "0" for no. */
  mayDownload?: '2' | '0'
  /** Further parameters of whoever adds it. */
  more?: Record<string, string>
}

export interface ChosenDocument extends NewDocument, DocumentOptions {
  /** Of the phone's own making. A document that comes twice because its first answer was lost is known by it. */
  localId: string
}

/** Come first: what the request says itself counts. */
export const optionParameters = ({ linkOption, expiryDate, mayDownload, more }: DocumentOptions) => ({
  ...more,
  DOC_LINK_OPT: linkOption,
  EXPIRY_DATE: expiryDate,
  CACHE_OPT: mayDownload,
})

/** What the server has kept: the last one, if it tells of several. Nothing where it only says that it has: then the record's list tells. */
function readAdded(text: string): AttachedDocument | undefined {
  const document = text.includes('Document_Id') ? readDocuments(text).at(-1) : undefined
  if (document?.id) return document
  readPlainYes(text)
  return undefined
}

/** Says what the file is that `sendChosenFile` has brought. The server has room for one such file a session, so this has to follow before the next. */
export const uploadChosenDocument: Exchange<ChosenDocument, AttachedDocument | undefined> = {
  needs: 'proof',
  changes: 'once',
  method: 'POST',
  path: documentServlet(),
  // A description may be of any length.
  body: 'where long',
  parameters: ({ object, refSeries, refId, name, type, documentType, description, localId, ...options }) => ({
    ...optionParameters(options),
    ACTION: 'UPLOAD_D0CMENT',
    CAPTURE_IMAGE: 'false',
    IMG_EXIST: 'true',
    FILE_NAME: name,
    REF_SER: refSeries,
    REF_ID: refId,
    OBJ_NAME: object,
    DOCUMENT_TYPE: documentType,
    FILE_TYPE: type,
    LOCAL_ID: localId,
    REF_DESCR: description,
  }),
  read: readAdded,
}

/** Adds a document that the server has already, from its library. */
export const linkDocument: Change<NewDocument & { id: string }, AttachedDocument | undefined> = {
  needs: 'proof',
  changes: true,
  method: 'POST',
  path: documentServlet(),
  // A description may be of any length.
  body: 'where long',
  parameters: ({ id, refSeries, refId, name, type, documentType, description }) => ({
    ACTION: 'SAVE_TRAN_LIKN',
    data: JSON.stringify({
      docId: id,
      refSer: refSeries,
      refId,
      documentType,
      fileType: type,
      fileName: name,
      refDescr: description ?? name,
    }),
  }),
  read: readAdded,
}
