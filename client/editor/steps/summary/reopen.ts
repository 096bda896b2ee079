import { currentPage } from '../../../core/frame/pages.ts'
import { openScreen } from '../../../core/screens.ts'
import { session } from '../../../core/session.ts'
import { ZynLinkContainer } from '../../../feeds/list/ZynLinkContainer.ts'
import { redirectNext } from '../../../objects/details/startForm.ts'
import type { Editor } from '../../Editor.ts'

/**
 * What an object wants after a save: its next new record may begin at another form, and the object may open again in the place of the
 * record, a transaction with its list. False: its user goes back to where he came from.
 */
export async function reopen({ entry, details }: Editor): Promise<boolean> {
  const { name } = entry.object
  // Who has corrected a waiting entry goes on with the others that wait.
  if (session.page.callerInterface !== 'MOBILE' || entry.stored) return false
  redirectNext(details)
  const page = currentPage()
  const isFromList = page?.from instanceof ZynLinkContainer && page.from.entry.name === name
  if (details.object.reopen !== 'Y' || session.entryFormComponent || isFromList) return false
  await openScreen('object', { object: entry.object }, page?.from)
  return currentPage() !== page
}
