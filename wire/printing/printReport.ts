import { checkNull } from '../../kit/texts/checkNull.ts'
import { type AttachedDocument, readDocuments } from '../documents/documentXml.ts'
import type { Caller, Exchange } from '../exchange.ts'
import type { Criteria } from './enteredCriteria.ts'

export interface Print {
  object: string
  criteria: Criteria
  /** Its user has confirmed what the server has warned of. */
  forced: boolean
}

/** An argument must not take the place of what the request itself says. */
const asking =
  (action: string) =>
  ({ object, criteria, forced }: Print, { profile }: Caller): Record<string, string | undefined> => ({
    ...criteria,
    OBJ_NAME: object,
    ACTION: action,
    PROFILEID: profile,
    dummyInt: String(Math.random()),
    ...(forced && { forcedSave: 'true' }),
  })

const servlet = { method: 'POST', path: '/vetra/WebWXPRequestHandlerServlet', body: 'form' } as const

/** Has the server look whether a report can be made for these criteria. It says so by having nothing against them. */
export const validateCriteria: Exchange<Print, string> = {
  needs: 'answer',
  ...servlet,
  parameters: asking('VALIDATE_DATA'),
  read: (text) => text,
}

/** Whether it may be printed: "S" yes, "W" once more, and words for why not. */
export const printStatus: Exchange<Print, string> = {
  needs: 'answer',
  ...servlet,
  parameters: asking('GET_PRINT_STATUS'),
  read: (text) => checkNull(text.trim()).trim().toUpperCase(),
}

/** The report, as a document that has just been made. */
export const printReport: Exchange<Print, AttachedDocument> = {
  needs: 'proof',
  ...servlet,
  parameters: asking('PRINT_REPORT'),
  read(text) {
    const [document] = readDocuments(text)
    if (!document?.id) throw new Error('No report.')
    return document
  },
}
