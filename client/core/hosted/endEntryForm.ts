import { debug } from '../../../kit/log.ts'
import { onPage } from '../../../kit/window.ts'
import { session } from '../session.ts'

/** A page around the client shows one record of it, and goes on as soon as that is done, or can't be shown. */
export function endEntryForm(): void {
  session.entryFormComponent = false
  const answer = onPage<() => unknown>('isEntryFormComponent')?.()
  debug(() => `Inside SummaryPage isEntryFormComponent response [${answer}]`)
}
