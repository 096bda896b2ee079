import { isOnline } from '../../../bridges/phone/network.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { Answer } from '../../core/requests/ask.ts'

/**
 * Why there is no reply, with these words around it where no answer has come: without a network the message says all. Nothing: there is one,
 * or its user knows.
 */
export function whyNot(words: string, answer: Answer<unknown>): string | undefined {
  if (!('message' in answer)) return undefined
  return answer.kind === 'failed' && isOnline() ? fillIn(words, answer.message) : answer.message
}
