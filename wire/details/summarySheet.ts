import { isStyleSheet } from '../../kit/texts/isStyleSheet.ts'
import type { Exchange } from '../exchange.ts'
import { isNoSummary } from '../records/summary.ts'

/** The style sheet that makes the summary of a finished transaction, or a bare root where there is none. */
export const summarySheet: Exchange<{ object: string }, string> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/RIAWizardHandlerServlet',
  parameters: ({ object }, { common, interface: callerInterface }) => ({
    OBJ_NAME: object,
    ACTION: 'OBJ_SUMMARY_XSL',
    FORM_NO: '1',
    dummyInt: String(Math.random()),
    CALLER_INTERFACE: callerInterface,
    ...common,
  }),
  read(text) {
    if (!isNoSummary(text) && !isStyleSheet(text)) throw new Error('No style sheet.')
    return text
  },
}
