/*
 * Answers requests about documents on records: listing them, giving them out whole, in parts or
 * made ready for the viewer, removing one, and noting viewings. Each function takes the request
 * with its visitor and works on what that visitor holds. The answers are then entered in one table
 * under the servlet's name and the action, so two servlets can share them. Viewings noted here are
 * kept with the visitor, where the usage log reads them.
 */
import { writeXml } from '../../../kit/texts/xml.ts'
import { writeFileLimits } from '../../../wire/documents/documentTypes.ts'
import { writeDocuments } from '../../../wire/documents/documentXml.ts'
import { writeReplyJson } from '../../../wire/jsonReply.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import { attachedTo, findFile, takenBy } from './attached.ts'
import { prepare } from './shownPages.ts'

/** Part by part, as players ask for a film: without that nobody could go back to its beginning. */
function streamDocument({ visitor, values: { file = '' }, range = '' }: Asked): Response {
  const { content, type } = findFile(visitor, file) ?? {}
  if (!content || !type) return new Response('', { status: 404 })
  const headers = { 'Content-Type': type, 'Accept-Ranges': 'bytes' }
  // A header that is absent or of another form, such as "bytes=-500", doesn't match, and the whole
  // file goes out with status 200. With 1000 bytes, "bytes=100-" leaves the end empty, so the
  // length stands in and is cut to 999.
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(range) ?? []
  if (from === undefined) return new Response(content, { headers })
  const [first, last] = [Number(from), Math.min(Number(to || content.length), content.length - 1)]
  const isThere = first <= last
  return new Response(isThere ? content.subarray(first, last + 1) : null, {
    status: isThere ? 206 : 416,
    headers: { ...headers, 'Content-Range': `bytes ${isThere ? `${first}-${last}` : '*'}/${content.length}` },
  })
}

function giveOut(asked: Asked): string | Response {
  const { DOC_ID = '', ISVIEWER, NO_EXTRACT } = asked.values
  const document = findFile(asked.visitor, DOC_ID)
  if (!document) return errorReply.named('E', `There is no document "${DOC_ID}".`)
  // The document must have been found before this, because prepare unpacks it without looking
  // whether it exists.
  if (ISVIEWER || NO_EXTRACT === 'false') return prepare(asked)
  return new Response(document.content, { headers: { 'Content-Type': document.type } })
}

function remove(asked: Asked): string {
  const documents = attachedTo(asked)
  const place = documents.findIndex(({ id }) => id === asked.values.DOC_ID)
  // Without the check, a place of -1 would make splice take out the last document.
  if (place >= 0) documents.splice(place, 1)
  return writeXml('Reply', { Detail: place < 0 ? 'Deleted Failure' : 'Deleted Successfully' })
}

const noteViewing = ({ visitor, values: { DATA, data = DATA } }: Asked): string => {
  // With no data at all an empty viewing is kept, which the usage log passes over because it has
  // no events.
  visitor.viewings.push(JSON.parse(data ?? '{}'))
  return ''
}

function sendTypes(asked: Asked): string {
  const docTypes = takenBy(asked)
  return writeReplyJson(docTypes, { docTypes })
}

const forLooking: SessionAnswers = {
  SAVE_USER_DOC: noteViewing,
  GET_DOCUMENT: giveOut,
  DOCUMENT_GET_DATA: (asked) => writeDocuments(attachedTo(asked)),
  GET_ATT_CONFIG_DATA: sendTypes,
  FILE_RESTRICTION_DATA: () => writeFileLimits({ largest: 10 * 1024 * 1024, longestName: 100, forbidden: '*?|' }),
}
/** Who may only look at documents asks a servlet of its own. */
const servlet = (name: string, answers: SessionAnswers): SessionAnswers =>
  Object.fromEntries(Object.entries(answers).map(([action, answer]) => [`${name} ${action}`, answer]))

export const documents: SessionAnswers = {
  ...servlet('WebWXPDocumentHandlerServlet', { ...forLooking, REMOVE_ATTACHMENT: remove, SAVE_DOC_USAGE_DATA: noteViewing }),
  ...servlet('DocumentViewerServlet', forLooking),
  'WebWXPAttachmentServlet GET_DOCUMENT': giveOut,
  'rest/stream/': streamDocument,
}
