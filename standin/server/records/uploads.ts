import { writeUploaded } from '../../../wire/records/uploadFile.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import type { BusinessObject } from '../businessObject.ts'
import { about } from '../details/about.ts'
import { errorReply } from '../errors.ts'
import { type Session, sentBy } from '../visitors.ts'

/** Keeps a file with its record. One that comes again, because nobody heard the first answer, is still the same one. */
function upload(object: BusinessObject, { visitor, values }: Asked, session: Session): string {
  const { LOCAL_ID = '', FILE_NAME = '', REF_ID = '', bytes } = values
  if (!Number(bytes)) return errorReply.named('E', `"${FILE_NAME}" is empty.`)
  if (!recordsFor(visitor, object.code).find(REF_ID)) return errorReply.named('E', `There is no record "${REF_ID}" for "${FILE_NAME}".`)
  const known = visitor.uploads.get(LOCAL_ID)
  const document = known?.document ?? `DOC-${visitor.uploads.size + 1}`
  const file = { document, object: object.code, key: REF_ID, name: FILE_NAME }
  visitor.uploads.set(LOCAL_ID, { ...file, times: (known?.times ?? 0) + 1, by: sentBy(session) })
  return writeUploaded({ document })
}

/** A chosen file comes before anybody has said what it belongs to. */
const receive = ({ values: { userFileName, userFileType, bytes } }: Asked): string =>
  Number(bytes) ? '' : errorReply.named('E', `"${userFileName}.${userFileType}" is empty.`)

/** Keeps a document for a field, under a name that fits into any address. */
const keepDocument = ({ values: { uploaded = '', bytes } }: Asked): string =>
  Number(bytes) ? uploaded.replace(/\s+/g, '_') : errorReply.named('E', `"${uploaded}" is empty.`)

export const uploads: SessionAnswers = {
  'WebWXPDocumentHandlerServlet UPLOAD_FILE_BYTES': about(upload),
  WebWXPDocumentHandlerServlet: receive,
  'RIAWizardHandlerServlet UPLOAD_DOCUMENT': keepDocument,
}
