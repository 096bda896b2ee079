import { queryText } from '../../kit/requests/queryText.ts'
import { checkNull } from '../../kit/texts/checkNull.ts'
import type { ActionInfoBean } from '../details/ActionInfoBean.ts'
import type { Exchange } from '../exchange.ts'
import { isMarkup } from '../refusal.ts'

interface SummaryRequest {
  object: string
  transaction: string
  /** The finished record as XML. */
  summary: string
}

/** Markup of the server, or nothing where the object has no summary. */
export type SummaryReply = { kind: 'markup'; markup: string } | { kind: 'none' }

/** Also what a style sheet says when there is none. */
export const isNoSummary = (text: string): boolean => /^\s*(?:<\?xml.*?\?>\s*)?<root\s*(?:\/>|>\s*<\/root>)\s*$/is.test(text)

export const readSummary = (text: string): SummaryReply =>
  !checkNull(text.trim()) || isNoSummary(text) ? { kind: 'none' } : { kind: 'markup', markup: text }

/** The summary, ready made: for those who have no style sheet to make it with. */
export const summary: Exchange<SummaryRequest, SummaryReply> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/SummaryServlet',
  mayLack: true,
  body: 'form',
  parameters: ({ object, transaction, summary: xml }, { interface: callerInterface }) => ({
    ACTION: 'GET_SUMMARY_XML',
    PK_VALUES: transaction,
    OBJ_NAME: object,
    SUM_RESPONSE: xml,
    CALLER_INTERFACE: callerInterface,
  }),
  read(text) {
    const reply = readSummary(text)
    if (reply.kind === 'markup' && !text.includes('<')) throw new Error('No summary.')
    return reply
  },
  isReply: isMarkup,
}

/** By the letter of a download: the record as XML, as a table, or its list as a table. */
const downloads: Record<string, string> = { X: 'DOWNLOAD_XML', T: 'DOWNLOAD_XLS', B: 'BROWDATA_XLS' }

/** The record as a file; the action says which service makes it. */
export function downloadPath({ object, keys, action }: { object: string; keys: string; action: ActionInfoBean }): string {
  const path = action.serviceCode
  const asked = { OBJ_NAME: object, REF_ID: keys, ACTION: downloads[action.id.trim().toUpperCase()], FILTERQUERY: '' }
  return `${path}${path.includes('?') ? '&' : '?'}${queryText({ ...asked, dummyInt: String(Math.random()) })}`
}
