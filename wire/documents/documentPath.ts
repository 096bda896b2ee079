import { queryText } from '../../kit/requests/queryText.ts'

/** Who may only look at documents is answered by a servlet of its own. */
export const documentServlet = (isViewOnly = false): string =>
  `/vetra/${isViewOnly ? 'DocumentViewerServlet' : 'WebWXPDocumentHandlerServlet'}`

/** Where the server gives out a document, below its own address. */
export const documentPath = (id: string, type: string, more: Record<string, string> = {}, isViewOnly = false): string =>
  `${documentServlet(isViewOnly)}?${queryText({ ACTION: 'GET_DOCUMENT', DOC_ID: id, DOC_TYPE: type, ...more })}`

/** The same for pages that aren't the client's. All name the same type: the server goes by the document's own. */
export const attachmentPath = (id: string): string =>
  `/vetra/WebWXPAttachmentServlet?${queryText({ ACTION: 'GET_DOCUMENT', DOC_ID: id, DOC_TYPE: 'png' })}`
