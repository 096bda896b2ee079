import { isOnline } from '../../bridges/phone/network.ts'
import type { Answer } from '../core/requests/ask.ts'
import { text } from './texts.ts'

/** Why there was no reply. Nothing that colleagues say to each other waits on the phone, so without a network that is the reason. */
export const reasonOf = (answer: Answer<unknown>): string => {
  if (!isOnline()) return text.needsNetwork
  return 'message' in answer ? answer.message : ''
}
