import { openPages, wayBack } from '../core/pages.ts'
import { text as frame } from '../core/texts.ts'
import { ZynAlert } from '../core/ZynAlert.ts'

/** Before the user leaves his pages: what he is entering goes only with his consent. False when he would rather go on with it. */
export async function endEntries(): Promise<boolean> {
  const entries = openPages()
    .flatMap(wayBack)
    .filter((page) => page.hasEntry)
  if (entries.length && !(await ZynAlert.confirmLoss(frame.abortQuestion, frame.dropChanges, frame.keepEditing))) return false
  for (const page of entries) if (!(await page.abort())) return false
  return true
}
