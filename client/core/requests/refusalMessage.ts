import { isOnline } from '../../../bridges/phone/network.ts'
import type { ServletReply } from '../../../kit/requests/transport.ts'
import { errorWords, type Refusal } from '../../../wire/refusal.ts'
import { text } from '../texts.ts'

/** Why no answer has come. Where the phone has no network, or its user has stopped waiting, nobody needs to look at the address of the server. */
export const whyNoAnswer = ({ isGivenUp }: Partial<ServletReply> = {}): string =>
  isOnline() ? (isGivenUp ? text.noAnswer : text.noConnection) : text.needsNetwork

/** What a refusal says to the user. */
export function refusalMessage(refusal: Refusal): string {
  switch (refusal.kind) {
    case 'signed out':
      return text.sessionTimeout
    case 'errors':
      return errorWords(refusal.errors) || text.dataError
    case 'refused':
      return text.refused
    // A page in place of an answer comes from something that stands before the server, like the login of a guest network.
    case 'failed':
    case 'error page':
      return text.noConnection
    case 'exception':
      return text.dataError
  }
}
