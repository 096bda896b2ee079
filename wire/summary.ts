import type { Exchange } from './exchange.ts'

export interface SummaryRequest {
  object: string
  transaction: string
  /** The finished record as XML. */
  summary: string
}

/** Markup of the server, or nothing where the object has no summary. */
export type SummaryReply = { kind: 'markup'; markup: string } | { kind: 'none' }

/** Also what a style sheet says when there is none. */
export const isNoSummary = (text: string): boolean => /^\s*<root>\s*<\/root>\s*$/i.test(text)

/** The summary, ready made: for those who have no style sheet to make it with. */
export const summary: Exchange<SummaryRequest, SummaryReply> = {
  method: 'POST',
  path: '/vetra/SummaryServlet',
  body: 'form',
  parameters: ({ object, transaction, summary: xml }, { interface: callerInterface }) => ({
    ...{ ACTION: 'GET_SUMMARY_XML', PK_VALUES: transaction, OBJ_NAME: object, SUM_RESPONSE: xml, CALLER_INTERFACE: callerInterface },
  }),
  read: (text) => (!text.trim() || isNoSummary(text) ? { kind: 'none' } : { kind: 'markup', markup: text }),
}
