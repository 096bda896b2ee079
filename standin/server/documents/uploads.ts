import { type AttachedDocument, isDeleted, writeDocuments } from '../../../wire/documents/documentXml.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import type { BusinessObject } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import { type Session, sentBy } from '../visitors.ts'
import { attach, attachedTo, findFile, mediaTypeOf } from './attached.ts'
import { takeProfileImage } from './profileImages.ts'

/** One document, as the server tells of it; a text says why it wasn't taken. */
type Kept = AttachedDocument | string

/** Keeps a file with its record. One that comes again, because nobody heard the first answer, is still the same one. */
function keep(asked: Asked, session: Session, content: Uint8Array<ArrayBuffer> | undefined, documentType: string): Kept {
  const { visitor, values } = asked
  const { LOCAL_ID = '', FILE_NAME: name = '', REF_ID = '', OBJ_NAME = '', REF_DESCR: description = '' } = values
  if (!content?.length) return `"${name}" is empty.`
  const known = visitor.uploads.get(LOCAL_ID)
  const document = known?.document ?? `DOC-${visitor.files.size + 1}`
  const refusal = known ? '' : attach(asked, session, { id: document, name, documentType, description })
  if (refusal) return refusal
  visitor.files.set(document, { content, type: mediaTypeOf(name) })
  const file = { document, object: OBJ_NAME, key: REF_ID, name }
  visitor.uploads.set(LOCAL_ID || document, { ...file, times: (known?.times ?? 0) + 1, by: sentBy(session) })
  return attachedTo(asked).find(({ id }) => id === document) ?? `"${name}" has been deleted.`
}

/** The library is no record, but has documents like one. */
const isLibrary = ({ code }: BusinessObject): boolean => code === 'content_library'

/** A file that has waited on a phone until its record was booked. */
function takeWaiting(object: BusinessObject, asked: Asked, session: Session): string {
  const { REF_ID = '', FILE_NAME, DOC_TYPE = '' } = asked.values
  if (!isLibrary(object) && !recordsFor(asked.visitor, object.code).find(REF_ID))
    return errorReply.named('E', `There is no record "${REF_ID}" for "${FILE_NAME}".`)
  const kept = keep(asked, session, asked.content, DOC_TYPE)
  return typeof kept === 'string' ? errorReply.named('E', kept) : done
}

/** A chosen file comes before anybody has said what it belongs to: there is room for one. */
function receive({ visitor, values: { userFileName, userFileType }, content }: Asked): string {
  visitor.received = content
  return content?.length ? '' : errorReply.named('E', `"${userFileName}.${userFileType}" is empty.`)
}

function takeReceived(asked: Asked, session: Session): string {
  const { received } = asked.visitor
  asked.visitor.received = undefined
  const known = asked.visitor.uploads.get(asked.values.LOCAL_ID ?? '')
  const content = received ?? (known && findFile(asked.visitor, known.document)?.content)
  const kept = keep(asked, session, content, asked.values.DOCUMENT_TYPE ?? '')
  return typeof kept === 'string' ? errorReply.named('E', kept) : writeDocuments([kept])
}

/** Adds a document that the server has already to a record, which has it once, however often it is asked for. */
function link(asked: Asked, session: Session): string {
  const { docId: id, refSer, refId, documentType, fileName: name, refDescr: description = '' } = JSON.parse(asked.values.data ?? '{}')
  const object = company.objects.find(({ refSeries }) => refSeries === refSer)?.code
  const about = { ...asked, values: { ...asked.values, OBJ_NAME: object, REF_SER: refSer, REF_ID: refId } }
  const known = attachedTo(about).find((one) => one.id === id && !isDeleted(one))
  const refusal = known ? '' : attach(about, session, { id, name, documentType, description })
  return refusal ? errorReply.named('E', refusal) : done
}

/** Keeps a document for a field, under a name that fits into any address. */
const keepForField = ({ values: { uploaded = '' }, content }: Asked): string =>
  content?.length ? uploaded.replace(/\s+/g, '_') : errorReply.named('E', `"${uploaded}" is empty.`)

export const uploads: SessionAnswers = {
  'WebWXPDocumentHandlerServlet UPLOAD_FILE_BYTES': about(takeWaiting),
  WebWXPDocumentHandlerServlet: receive,
  'WebWXPDocumentHandlerServlet UPLOAD_D0CMENT': takeReceived,
  'WebWXPDocumentHandlerServlet UPLOAD_PROFILE_IMG': takeProfileImage,
  'WebWXPDocumentHandlerServlet SAVE_TRAN_LIKN': link,
  'RIAWizardHandlerServlet UPLOAD_DOCUMENT': keepForField,
}
