import { queryText } from '../../kit/queryText.ts'

/** Where the server gives out a document, below its own address. */
export const documentPath = (id: string, type: string, more: Record<string, string> = {}): string =>
  `/vetra/WebWXPDocumentHandlerServlet?${queryText({ ACTION: 'GET_DOCUMENT', DOC_ID: id, DOC_TYPE: type, ...more })}`
