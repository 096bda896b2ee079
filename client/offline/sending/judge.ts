import type { Booked, FinishReply } from '../../../wire/records/finishTransaction.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { text } from '../texts.ts'

/** What has become of a transaction that was sent. Only `booked` takes it off the phone. */
export type Verdict =
  | ({ kind: 'booked' } & Booked)
  | { kind: 'refused'; message: string; warning: boolean }
  /** The server hasn't touched it. `isSilent`: it hasn't answered, and may do so later. */
  | { kind: 'not sent'; isSilent?: boolean }
  /** No answer, or one that came from something before the server, like the login of a guest network. */
  | { kind: 'unknown' }

export function judge(answer: Answer<FinishReply>): Verdict {
  switch (answer.kind) {
    case 'reply':
      return answer.reply.kind === 'booked' ? answer.reply : { kind: 'unknown' }
    case 'refused':
      return { kind: 'refused', message: answer.message, warning: answer.warning }
    case 'signed out':
      return { kind: 'not sent' }
    case 'not sent':
      return answer.why === 'aborted' ? { kind: 'unknown' } : { kind: 'not sent', isSilent: answer.why === 'no answer' }
    case 'failed':
      // What the server can't process today it can't process tomorrow: its user must look at it, and the transactions behind it go on.
      return answer.status === 500 ? { kind: 'refused', message: text.serverFailed, warning: false } : { kind: 'unknown' }
  }
}
