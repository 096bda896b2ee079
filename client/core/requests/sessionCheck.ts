import { logged } from '../../../kit/log.ts'
import type { ServletReply } from '../../../kit/requests/transport.ts'
import { shared } from '../../../kit/shared.ts'
import { hasException, readRefusal } from '../../../wire/refusal.ts'
import { keepPages } from '../frame/keptPage.ts'
import { currentPage, wayBack } from '../frame/pages.ts'
import { ZynAlert } from '../frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../frame/WallToWallPanel.ts'
import { openScreen } from '../screens.ts'
import { session } from '../session.ts'
import { text } from '../texts.ts'
import { heldRequests } from './heldRequests.ts'
import { refusalMessage } from './refusalMessage.ts'
import { ZynServerErrorReader } from './ZynServerErrorReader.ts'

/** The login screen to which a lost session has led, until somebody is let in there, and when it was opened. */
let led: { at: number; to?: WallToWallPanel } = { at: Number.NEGATIVE_INFINITY }

/**
 * The server has dropped the session: the user is told once, and stands before the login screen. `askedAt`: when the request left that has
 * met the lost session. A request from before the last login says nothing of the present session.
 */
export async function sessionLost(askedAt = performance.now()): Promise<void> {
  const page = currentPage()
  const isSigningIn = led.to && page && wayBack(page).includes(led.to)
  if (session.sessionCheckBypassed || isSigningIn || askedAt <= led.at) return
  telling = leadToLogin()
  await telling
}

let telling: Promise<void> = Promise.resolve()
/** Ends when the user has read that his session is over, and stands before the login. */
export const sessionTold = (): Promise<void> => telling

/** A user has been let in: when a session is lost from now on, it is his, and leads to the login again. */
export function beginSession(): void {
  delete led.to
}

const leadToLogin = shared(async () => {
  // A user who came without a login screen signs in again where he came from. His page stays open, with all that he has entered.
  if (!session.loginMode) return ZynAlert.showAlert(session.hostedMode ? text.sessionTimeout : text.noLoginMode)
  heldRequests.hold()
  keepPages()
  await ZynAlert.showAlert(text.sessionTimeout)
  await openLogin()
})

/** Opens the login screen. Requests that left before say nothing of the session that begins there. */
export async function openLogin(): Promise<void> {
  if (session.loginMode === 'OrelZyn') {
    document.body.replaceChildren()
    location.assign(`${session.server.hostUrl}/vetra/jsp/login.html`)
    return
  }
  const page = currentPage()
  await logged('ZynSessionCheck', 'check', () => openScreen('login', { hosted: session.hostedMode }), ZynAlert.showAlert)
  led = { at: performance.now(), to: currentPage() === page ? undefined : currentPage() }
}

/** Whether a reply may be processed. When not, the user has been told, or stands before the login screen. */
export function isValidResponse(reply: ServletReply, leavePageAlone = session.sessionCheckBypassed): boolean {
  session.sessionCheckBypassed = leavePageAlone
  const refusal = readRefusal(reply.status, reply.text)
  // A bare "false" is an answer: what it means, only the caller knows.
  if (!refusal || refusal.kind === 'refused') return true
  if (refusal.kind === 'signed out') void sessionLost()
  else void ZynAlert.showAlert(refusalMessage(refusal))
  return false
}

export const ZynSessionCheck = {
  /** The part of the check that looks for a lost session and for exceptions; other errors are the caller's. */
  check(reply: string): boolean {
    const isLost = readRefusal(200, reply)?.kind === 'signed out'
    if (isLost) void sessionLost()
    else if (hasException(reply)) void ZynServerErrorReader.read(reply)
    else return true
    return false
  },
}
