import type { FinishReply } from '../../../wire/records/finishTransaction.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { judge } from '../../offline/sending/judge.ts'
import { text } from '../texts.ts'

type Send = (isForced: boolean) => Promise<Answer<FinishReply>>

/** Sends answers, once more where the user confirms what the server warns of. Nothing: he would rather change them. */
export async function sendAnswers(send: Send): Promise<{ answer: Answer<FinishReply>; isForced: boolean } | undefined> {
  const answer = await send(false)
  if (answer.kind !== 'refused' || !answer.warning) return { answer, isForced: false }
  const goesOn = await ZynAlert.confirm(answer.message, text.saveAnyway, text.checkAnswers)
  return goesOn ? { answer: await send(true), isForced: true } : undefined
}

/**
 * What has become of them. `unknown`: nobody knows whether the server has taken them; a repeat takes the place of the first. Whatever has gone
 * wrong, the user knows it.
 */
export async function tellEnd(answer: Answer<FinishReply>): Promise<'saved' | 'refused' | 'unknown'> {
  const verdict = judge(answer, false)
  if (verdict.kind === 'booked') return 'saved'
  if (verdict.kind === 'refused') {
    await ZynAlert.showAlert(`Error : ${verdict.message}`)
    return 'refused'
  }
  if (answer.kind === 'failed') await ZynAlert.showAlert(`submitSurveyData :: RequestException - [${answer.message}]`)
  return 'unknown'
}

export async function submitAnswers(send: Send): ReturnType<typeof tellEnd> {
  const sent = await sendAnswers(send)
  return sent ? tellEnd(sent.answer) : 'refused'
}
