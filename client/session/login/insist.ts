import { fillIn } from '../../../kit/texts/fillIn.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { text } from '../texts.ts'

/** A step that the sign-in can't go on without: the user is told what went wrong, and may try again instead of signing in anew. */
export async function insist<Reply>(step: () => Promise<Answer<Reply>>, sentence = '{}'): Promise<Reply | undefined> {
  for (;;) {
    const answer = await step()
    if (answer.kind === 'reply') return answer.reply
    if (!('message' in answer)) return undefined
    const message = answer.kind === 'refused' ? answer.message : fillIn(sentence, answer.message)
    if (!(await ZynAlert.confirm(message, text.tryAgain, text.cancel))) return undefined
  }
}

/** For `logged`: tells the user of a fault in the client. */
export const tellError =
  (sentence: string) =>
  (error: string): void =>
    void ZynAlert.showAlert(fillIn(sentence, error))
