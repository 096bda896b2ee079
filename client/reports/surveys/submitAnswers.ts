import type { FinishReply } from '../../../wire/records/finishTransaction.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { settleWarnings } from '../../core/requests/warnings.ts'
import { judge } from '../../offline/sending/judge.ts'

/**
 * What has become of them. `unknown`: nobody knows whether the server has taken them; a repeat takes the place of the first. Whatever has gone
 * wrong, the user knows it.
 */
export async function tellEnd(answer: Answer<FinishReply>): Promise<'saved' | 'refused' | 'unknown'> {
  if (answer.kind === 'not sent' && answer.why === 'declined') return 'refused'
  const verdict = judge(answer, false)
  if (verdict.kind === 'booked') return 'saved'
  if (verdict.kind === 'refused') {
    await ZynAlert.showAlert(`Error : ${verdict.message}`)
    return 'refused'
  }
  if (answer.kind === 'failed') await ZynAlert.showAlert(`submitSurveyData :: RequestException - [${answer.message}]`)
  return 'unknown'
}

export const submitAnswers = async (send: (isForced: boolean) => Promise<Answer<FinishReply>>): ReturnType<typeof tellEnd> =>
  tellEnd(await settleWarnings(send))
