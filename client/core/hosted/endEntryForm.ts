import { debug } from '../../../kit/log.ts'
import { onPage } from '../../../kit/window.ts'
import { session } from '../session.ts'

/** Tells the page around the client that the one record which it has opened here is done, or can't be shown. */
export function endEntryForm(): void {
  session.entryFormComponent = false
  const answer = onPage<() => unknown>('isEntryFormComponent')?.()
  debug(() => `Inside SummaryPage isEntryFormComponent response [${answer}]`)
}
