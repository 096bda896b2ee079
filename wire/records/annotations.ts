import type { Change } from '../exchange.ts'

/** What was drawn on a document, as the viewer hands it over. */
export const storeAnnotations: Change<{ document: string; annotations: string }, string> = {
  needs: 'answer',
  changes: true,
  method: 'GET',
  path: '/vetra/WebWXPDocumentHandlerServlet',
  parameters: ({ document, annotations }) => ({ ACTION: 'STORE_ANNOT_DATA', ANNOT_DATA: annotations, DOC_ID: document }),
  read: (text) => text,
}
