/*
 * Answers requests for documents kept in the company folder. Both routes look a document up
 * through findDocument, which takes the media type from the ending found on disk; one sends it
 * whole, the other can send a range of its bytes.
 */
import { existsSync, readFileSync } from 'node:fs'
import type { Asked, SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import { companyFolder } from '../readCompany.ts'

const mediaTypes: Record<string, string> = { jpg: 'image/jpeg', pdf: 'application/pdf', webm: 'video/webm' }
/**
 * Neither a dot nor a slash may stand in an id, so that it can't lead out of the folder.
 */
const documentName = /^[\w-]+$/

/** Clients say of what type a document is, but not always the right one. */
function findDocument(id: string): { content: Buffer; type: string } | undefined {
  for (const [ending, type] of Object.entries(mediaTypes)) {
    const file = `${companyFolder}documents/${id}.${ending}`
    if (documentName.test(id) && existsSync(file)) return { content: readFileSync(file), type }
  }
  return undefined
}

/** Part by part, as players ask for a film: without that nobody could go back to its beginning. */
function streamDocument({ values: { file = '' }, range = '' }: Asked): Response {
  const { content, type } = findDocument(file) ?? {}
  if (!content || !type) return new Response('', { status: 404 })
  const headers = { 'Content-Type': type, 'Accept-Ranges': 'bytes' }
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(range) ?? []
  if (from === undefined) return new Response(new Uint8Array(content), { headers })
  const [first, last] = [Number(from), Math.min(Number(to || content.length), content.length - 1)]
  const isThere = first <= last
  return new Response(isThere ? new Uint8Array(content.subarray(first, last + 1)) : null, {
    status: isThere ? 206 : 416,
    headers: { ...headers, 'Content-Range': `bytes ${isThere ? `${first}-${last}` : '*'}/${content.length}` },
  })
}

export const documents: SessionAnswers = {
  'WebWXPDocumentHandlerServlet GET_DOCUMENT': ({ values: { DOC_ID = '' } }) => {
    const document = findDocument(DOC_ID)
    if (!document) return errorReply.named('E', `There is no document "${DOC_ID}".`)
    return new Response(new Uint8Array(document.content), { headers: { 'Content-Type': document.type } })
  },
  'rest/stream/': streamDocument,
}
