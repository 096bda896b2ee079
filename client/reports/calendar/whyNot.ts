import { isOnline } from '../../../bridges/phone/network.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import type { Changed } from '../../core/requests/change.ts'
import { text } from '../texts.ts'

/**
 * Why there is no reply, with these words around it where no answer has come: without a network the message says all. Nothing: there is one,
 * or its user knows.
 */
export function whyNot(words: string, answer: Answer<unknown> | Changed<unknown>): string | undefined {
  if (!('message' in answer)) return undefined
  return (answer.kind === 'failed' || answer.kind === 'not done') && isOnline() ? fillIn(words, answer.message) : answer.message
}

/** For what the user wanted done. */
export async function tellWhyNot(answer: Answer<unknown> | Changed<unknown>): Promise<void> {
  const why = answer.kind === 'refused' ? `Error : ${answer.message}` : whyNot(text.notSent, answer)
  if (why) await ZynAlert.showAlert(why)
}
