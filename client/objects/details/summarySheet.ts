import { summarySheet } from '../../../wire/details/summarySheet.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'

/** The style sheet of an object's summary. It is fetched as soon as the object is opened, for the end may come without a network. */
export const getObjectSummaryXSL = (object: string, signal?: AbortSignal): Promise<Answer<string>> =>
  ask(summarySheet, { object }, { keep: `${session.user.userID}_${object}_summary_xsl`, busy: false, signal })
