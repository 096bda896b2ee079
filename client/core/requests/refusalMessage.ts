import type { Refusal } from '../../../wire/refusal.ts'
import { text } from '../texts.ts'

/** What a refusal says to the user. */
export function refusalMessage(refusal: Refusal): string {
  switch (refusal.kind) {
    case 'signed out':
      return text.sessionTimeout
    case 'errors':
      return refusal.errors.map(({ message, description }) => description || message).join('\n') || text.dataError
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
