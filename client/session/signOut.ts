import { forgetUser } from '../../kit/ofUser.ts'
import { busy } from '../../kit/popups/busy.ts'
import { shared } from '../../kit/shared.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'
import { signOut as endSession } from '../../wire/signIn/signOut.ts'
import { openPages, wayBack } from '../core/frame/pages.ts'
import { ZynAlert } from '../core/frame/popups/ZynAlert.ts'
import { tell } from '../core/news.ts'
import { ZynPushChannel } from '../core/push/ZynPushChannel.ts'
import { ask } from '../core/requests/ask.ts'
import { findNetworkProblem } from '../core/requests/gates.ts'
import { openLogin } from '../core/requests/sessionCheck.ts'
import { leaveSession, ownsSession } from '../core/requests/sessionMark.ts'
import { session } from '../core/session.ts'
import { ZynStorage } from '../core/storage/ZynStorage.ts'
import { endEntries, mayEndEntries } from './endEntries.ts'
import { endVisit } from './enterServer.ts'
import { text } from './menus/texts.ts'
import { beginSignIn, type SignIn } from './signIn.ts'

/** Nobody waits longer for a server that he wants to leave. */
const longestGoodbye = 10_000

/**
 * Ends the session here, and on the server where it can be reached. What waits on the phone to be sent stays there. False when the
 * user would rather go on with what he has entered.
 */
export const signOut = shared(async (): Promise<boolean> => {
  if (!(await mayEndEntries()) || !(await endEntries())) return false
  // From now on no reply may say that the session is over: the user knows.
  session.sessionCheckBypassed = true
  ZynPushChannel.close()
  await busy(text.signingOut, endVisit)
  const isHeard = !(await busy(text.signingOut, findNetworkProblem))
  const problem = isHeard ? await busy(text.signingOut, leaveServer) : undefined
  await leaveClient(isHeard ? 'heard' : 'unheard')
  session.sessionCheckBypassed = false
  if (problem) void ZynAlert.showAlert(fillIn(text.signOutNotSent, problem))
  return true
})

/** Ends the session at the server, unless another user has signed in meanwhile: it would be his. */
async function leaveServer(): Promise<string | undefined> {
  if (!ownsSession()) return undefined
  const { device, position } = session
  const args = { battery: device.batteryStatus, position: position.currentGeoPos }
  const answer = await ask(endSession, args, { sender: 'anybody', busy: false, signal: AbortSignal.timeout(longestGoodbye) })
  return answer.kind === 'failed' ? answer.message : undefined
}

/** The login screen comes first: the pages of the user must not be seen empty, and some are left only when another takes their place. */
async function leaveClient(left: SignIn['left']): Promise<void> {
  const pages = openPages().flatMap(wayBack)
  Object.assign(session, { redirectPath: '', redirectTopic: undefined, currentContext: '', entryFormComponent: false })
  beginSignIn({ left })
  leaveSession()
  await ZynStorage.setItem('signedOut', 'true') // the phone may end the client before he comes back
  await openLogin()
  forgetUser()
  for (const page of pages) page.leave()
  Object.assign(session.application, { conApplNm: session.page.application, title: '', siteCode: '' })
  tell('signed out', {})
}
