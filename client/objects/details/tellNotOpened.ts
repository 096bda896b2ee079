import { isOnline } from '../../../bridges/phone/network.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { text } from '../texts.ts'

/** Why an object doesn't open; without a network the message says all. */
export async function tellNotOpened(answer: Answer<unknown>): Promise<undefined> {
  if ('message' in answer) await ZynAlert.showAlert(isOnline() ? `${text.notOpened}\n${answer.message}` : answer.message)
}
