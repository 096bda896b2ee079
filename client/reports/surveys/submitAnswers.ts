import type { FinishReply } from '../../../wire/records/finishTransaction.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { judge } from '../../offline/sending/judge.ts'
import { text } from '../texts.ts'

/**
 * Sends answers, once more where the user confirms what the server warns of. `unknown`: nobody knows whether the server has taken them; a
 * repeat takes the place of the first. Whatever has gone wrong, the user knows it.
 */
export async function submitAnswers(send: (isForced: boolean) => Promise<Answer<FinishReply>>): Promise<'saved' | 'refused' | 'unknown'> {
  const answer = await send(false)
  const isWarned = answer.kind === 'refused' && answer.warning
  if (isWarned && !(await ZynAlert.confirm(answer.message, text.saveAnyway, text.checkAnswers))) return 'refused'
  const last = isWarned ? await send(true) : answer
  const verdict = judge(last, false)
  if (verdict.kind === 'booked') return 'saved'
  if (verdict.kind === 'refused') {
    await ZynAlert.showAlert(`Error : ${verdict.message}`)
    return 'refused'
  }
  if (last.kind === 'failed') await ZynAlert.showAlert(`submitSurveyData :: RequestException - [${last.message}]`)
  if (last.kind === 'reply' && last.reply.kind === 'not booked') await ZynAlert.showAlert(`Error : ${last.reply.says}`)
  return 'unknown'
}
