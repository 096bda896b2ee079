import type { Exchange } from '../exchange.ts'

/** What was drawn on a document, as the viewer hands it over. */
export const storeAnnotations: Exchange<{ document: string; annotations: string }, string> = {
  method: 'GET',
  path: '/vetra/WebWXPDocumentHandlerServlet',
  parameters: ({ document, annotations }) => ({ ACTION: 'STORE_ANNOT_DATA', ANNOT_DATA: annotations, DOC_ID: document }),
  read: (text) => text,
}
