import type { Booked, FinishReply } from '../../../wire/records/finishTransaction.ts'
import type { ServerError } from '../../../wire/refusal.ts'
import type { Answer } from '../../core/requests/ask.ts'
import { text } from '../texts.ts'

/** What came of sending a finish. `not begun`: something had to go before it, and that has failed or was refused. */
export type Sent = Answer<FinishReply> | { kind: 'not begun'; why: Exclude<Answer<unknown>, { kind: 'reply' }> }

/** What has become of a transaction that was sent. Only `booked` takes it off the phone. */
export type Verdict =
  | ({ kind: 'booked' } & Booked)
  | { kind: 'refused'; message: string; warning: boolean; errors: readonly ServerError[] }
  /** The server hasn't touched it. `isSilent`: it hasn't answered, and may do so later. */
  | { kind: 'not sent'; isSilent?: boolean }
  /**
   * No answer, or one that came from something before the server, like the login of a guest network. `isReached`: the server answers, but
   * doesn't say whether it has booked the transaction; others needn't wait for that. `says`: its words.
   */
  | { kind: 'unknown'; isReached?: boolean; says?: string }

/** What the server can't process today it can't process tomorrow: its user must look at it, and the transactions behind it go on. */
const cannotProcess = [413, 500]
const serverFailed: Verdict = { kind: 'refused', message: text.serverFailed, warning: false, errors: [] }

/**
 * `wasUnanswered`: the same finish has gone out before, and nobody knows what has become of it. The server answers what it has booked with
 * its first reply, so a booking settles that, and so does a refusal that names what is wrong. Whatever else goes wrong now says nothing of
 * the time before: a user who could change the transaction then would read his new values as booked, and the server would have the old ones.
 */
export function judge(sent: Sent, wasUnanswered: boolean): Verdict {
  const verdict = judgeFirst(sent)
  if (!wasUnanswered) return verdict
  const isNamed = sent.kind === 'refused' && sent.errors.length > 0
  if (verdict.kind === 'refused' && !isNamed) return { kind: 'unknown', isReached: true, says: verdict.message }
  return verdict.kind === 'unknown' && verdict.says ? { ...verdict, isReached: true } : verdict
}

/** What waits here is booked by any yes: the record's own key is known, or nobody needs it. */
function judgeReply(reply: FinishReply): Verdict {
  if (reply.kind === 'unnamed') return { kind: 'booked', transaction: '', key: '' }
  return reply.kind === 'booked' ? reply : { kind: 'unknown' }
}

function judgeFirst(sent: Sent): Verdict {
  switch (sent.kind) {
    case 'reply':
      return judgeReply(sent.reply)
    case 'refused':
      return { kind: 'refused', message: sent.message, warning: sent.warning, errors: sent.errors }
    case 'signed out':
      return { kind: 'not sent' }
    case 'not sent':
      return { kind: sent.why === 'aborted' ? 'unknown' : 'not sent' }
    case 'failed':
      if (sent.isUnsent) return { kind: 'not sent', isSilent: true }
      return cannotProcess.includes(sent.status) ? serverFailed : { kind: 'unknown', says: sent.says }
    case 'not begun': {
      const verdict = judgeFirst(sent.why)
      // Nothing is booked before the end: the user may still change what he has entered.
      return verdict.kind === 'unknown' ? { kind: 'not sent', isSilent: true } : verdict
    }
  }
}
