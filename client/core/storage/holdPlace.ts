import { session } from '../session.ts'
import { bringPlaceValues } from './keptForUser.ts'
import { pageValues } from './pageValues.ts'
import { ZynStorage } from './ZynStorage.ts'

/**
 * The server knows one application and site for all pages of a device: where their user has gone in the last of them. What he does in another one
 * belongs to where that one stands. `taken back`: on the device that holds again, and the server must be led back, too. `unseen`: he is at
 * work elsewhere, and doesn't see this page.
 */
export function holdPlace(): 'held' | 'taken back' | 'unseen' {
  const overwritten = pageValues.overwritten()
  const isAtOtherServer = overwritten.has('hostUrl')
  if (isAtOtherServer || !(overwritten.has('curConnection') || overwritten.has('siteCode'))) return 'held'
  if (document.hidden) return 'unseen'
  for (const [key, value] of overwritten) void ZynStorage.setItem(key, value)
  bringPlaceValues([String(pageValues.get('userName')), session.user.userID])
  return 'taken back'
}
