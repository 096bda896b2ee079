import { readEach } from '../../kit/texts/jsonValues.ts'
import type { Exchange } from '../exchange.ts'
import { readListJson, readReplyJson } from '../jsonReply.ts'
import { readJsonException } from '../refusal.ts'
import { documentServlet } from './documentPath.ts'
import type { DocumentRequest } from './recordDocuments.ts'

/** What a record takes documents as, such as delivery notes, and how many of them. */
export interface DocumentType {
  docType: string
  minAttachmentRequired: number
  /** 0 for any number. */
  maxAttachmentAllowed: number
  attached: number
  /** Names of the kinds of content that it takes: "IMAGE". */
  contentType: string[]
}

/** None: the record takes any. */
export const readDocumentTypes = (json: string): DocumentType[] =>
  readEach('types of documents', readListJson(json, 'docTypes'), (one) => ({
    docType: String(one.docType ?? '').trim(),
    minAttachmentRequired: Number(one.minAttachmentRequired) || 0,
    maxAttachmentAllowed: Number(one.maxAttachmentAllowed) || 0,
    attached: Number(one.attached) || 0,
    contentType: Array.isArray(one.contentType) ? one.contentType.map(String) : [],
  }))

export const writeDocumentTypes = (docTypes: readonly DocumentType[]): string => JSON.stringify({ docTypes })

export const documentTypes: Exchange<DocumentRequest, DocumentType[]> = {
  needs: 'proof',
  method: 'POST',
  path: ({ isViewOnly }) => documentServlet(isViewOnly),
  parameters: ({ object, refSeries, refId }) => ({ ACTION: 'GET_ATT_CONFIG_DATA', OBJ_NAME: object, REF_SER: refSeries, REF_ID: refId }),
  errors: (text) => readJsonException(text, 'Exception while requesting attachments data : '),
  read: readDocumentTypes,
}

/** What the server takes as a file; 0 or nothing: it doesn't mind. */
export interface FileLimits {
  /** In bytes. */
  largest: number
  longestName: number
  /** Characters that no name may have. */
  forbidden: string
}

const megabyte = 1024 * 1024

export const readFileLimits = (json: string): FileLimits => {
  const given = readReplyJson(json, 'MAX_FILE_SIZE', 'MAX_FILE_NAME_LENGTH', 'RESTRICTED_CHARS') ?? {}
  return {
    largest: (Number(given.MAX_FILE_SIZE) || 0) * megabyte,
    longestName: Number(given.MAX_FILE_NAME_LENGTH) || 0,
    forbidden: String(given.RESTRICTED_CHARS ?? '').trim(),
  }
}

export const writeFileLimits = ({ largest, longestName, forbidden }: FileLimits): string =>
  JSON.stringify({ MAX_FILE_SIZE: largest / megabyte, MAX_FILE_NAME_LENGTH: longestName, RESTRICTED_CHARS: forbidden })

export const fileLimits: Exchange<DocumentRequest, FileLimits> = {
  needs: 'proof',
  method: 'POST',
  path: ({ isViewOnly }) => documentServlet(isViewOnly),
  parameters: ({ object, refSeries, refId }) => ({ ACTION: 'FILE_RESTRICTION_DATA', OBJ_NAME: object, REF_SER: refSeries, REF_ID: refId }),
  read: readFileLimits,
}
