import { checkNull } from '../../kit/texts/checkNull.ts'
import type { Exchange } from '../exchange.ts'
import { isPlainYes, readYesOrNothing } from '../yesOrNo.ts'
import { documentServlet } from './documentPath.ts'
import type { AttachedDocument } from './documentXml.ts'

interface Wanted {
  id: string
  type: string
  enterprise: string
  documentParam: string
  isViewOnly: boolean
  /** Pages that lie packed in a file of their own. */
  isPacked: boolean
}

/** How the files begin of which pages are wanted. */
const starts = ['%PDF', 'PK\u0003']

/**
 * Has the server make pages of a document that browsers can't show; the answer is their path, which those of a packed one don't need: for them
 * any yes will do. Nothing where it makes none, and sends the document itself.
 */
export const preparePages: Exchange<Wanted, string | undefined> = {
  needs: 'proof',
  method: 'POST',
  path: ({ isViewOnly }) => documentServlet(isViewOnly),
  parameters: ({ id, type, enterprise, documentParam, isPacked }) => ({
    ACTION: 'GET_DOCUMENT',
    DOC_ID: id,
    DOC_TYPE: type,
    ENTERPRISE: enterprise,
    DOC_PARAM: documentParam || undefined,
    ...(isPacked ? { NO_EXTRACT: 'false' } : { ISVIEWER: 'TRUE' }),
  }),
  sessionOver: 'INVALID_DOCUMENT',
  read(text) {
    if (starts.some((start) => text.startsWith(start))) return undefined
    const path = isPlainYes(text) ? '' : checkNull(text.trim())
    if (path.startsWith('<') || (path && !/[\\/]|\.\w+$/.test(path))) throw new Error('No path.')
    return path
  },
}

/** Where the pages of a packed document begin. */
export const extractedPath = (id: string): string => `/vetra/extractedFiles/${encodeURIComponent(id)}/index.html`

/** The server's own viewer, with the path at which it has put a document. */
export function viewerPath(prepared: string): string {
  const [name = '', ...folders] = prepared.replaceAll('\\', '/').split('/').reverse()
  return `/vetra/webwxp/js/ViewerJS/#../../../${[...folders.reverse(), encodeURIComponent(name)].join('/')}`
}

/** Where players find a film. */
export const filmPath = (id: string): string => `/vetra/rest/stream/${encodeURIComponent(id)}`

interface Seen extends Pick<AttachedDocument, 'id' | 'name' | 'type' | 'description'> {
  isViewOnly: boolean
}

/** Puts a document among those that its user has seen. */
export const saveUserDocument: Exchange<Seen, string> = {
  needs: 'answer',
  method: 'POST',
  path: ({ isViewOnly }) => documentServlet(isViewOnly),
  parameters: ({ id, name, type, description }) => ({
    ACTION: 'SAVE_USER_DOC',
    DATA: JSON.stringify({ DOC_ID: id, DOC_NAME: name, DOC_TYPE: type, SHORT_DESCR: description }),
  }),
  read: (text) => text,
}

export interface Usage {
  userId: string
  document: AttachedDocument
  /** "lat", "long" and "alt"; nothing where the phone doesn't know. */
  position: Record<string, string>
  /** What the viewer has noted: an event and its time under each number. */
  log: Record<string, unknown>
  /** What its user thinks of it. */
  feedback?: string
}

/** How a document was used on a phone. */
export const saveUsage: Exchange<Usage, void> = {
  needs: 'proof',
  method: 'POST',
  path: documentServlet(),
  // The log of a long film is too long for an address.
  body: 'form',
  parameters: ({ userId, document: { id, name, documentType }, position, log, feedback }) => ({
    ACTION: 'SAVE_DOC_USAGE_DATA',
    data: JSON.stringify({
      USER_ID: userId,
      DOC_ID: id,
      DOC_TYPE: documentType,
      DOC_NAME: name,
      USE_SOURCE: '',
      DEVICE_ID: '',
      DEVICE_TYPE: 'Android',
      ACC_LOCATION: JSON.stringify(position),
      USAGE_DETAIL_DATA: JSON.stringify(log),
      ...(feedback && { FEEDBACK: feedback }),
    }),
  }),
  read: readYesOrNothing,
}
