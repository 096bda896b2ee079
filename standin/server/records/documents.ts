import { existsSync, readFileSync } from 'node:fs'
import type { SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import { companyFolder } from '../readCompany.ts'

const mediaTypes: Record<string, string> = { jpg: 'image/jpeg', pdf: 'application/pdf' }
const documentName = /^[\w-]+$/

/** Clients say of what type a document is, but not always the right one. */
function findDocument(id: string): { content: Buffer; type: string } | undefined {
  for (const [ending, type] of Object.entries(mediaTypes)) {
    const file = `${companyFolder}documents/${id}.${ending}`
    if (documentName.test(id) && existsSync(file)) return { content: readFileSync(file), type }
  }
  return undefined
}

export const documents: SessionAnswers = {
  'WebWXPDocumentHandlerServlet GET_DOCUMENT': ({ values: { DOC_ID = '' } }) => {
    const document = findDocument(DOC_ID)
    if (!document) return errorReply.named('E', `There is no document "${DOC_ID}".`)
    return new Response(new Uint8Array(document.content), { headers: { 'Content-Type': document.type } })
  },
}
