import { shared } from '../../kit/shared.ts'
import { login, readLoginReply } from '../../wire/signIn/login.ts'
import { selectSite } from '../../wire/signIn/sites.ts'
import { ask } from '../core/requests/ask.ts'
import { enterServerBy, type Standing } from '../core/requests/serverSession.ts'
import { sessionLost } from '../core/requests/sessionCheck.ts'
import { session } from '../core/session.ts'
import { forgetPassword } from './credentials/keptPassword.ts'
import { loginOutcome } from './loginOutcome.ts'
import { loginRequest } from './loginRequest.ts'
import { closeLogins } from './offlineLogin.ts'
import { signIn } from './signIn.ts'

/** The request that waits for it has a user, and he has something to show meanwhile. */
const longestTry = 15_000

/** A password that the server has refused isn't sent again: after a few times it would lock the user out. */
let refused = ''

/**
 * The sign-in of a user who has come in without a network, once there is one. Until then the server may take the phone for that of a
 * colleague who had it before him and couldn't sign out: what one of them enters must not be booked for the other.
 */
async function enterServer(): Promise<Standing> {
  return signIn.offline && session.user.userID ? signInNow() : 'known'
}

/** From now on the sign-in goes on without the server, which hears of it before the first request. */
export function goOnOffline(): void {
  signIn.offline = true
  enterServerBy(enterServer)
}

const signInNow = shared(async (): Promise<Standing> => {
  const { digest, serverUrl, record } = signIn
  if (digest === refused) return turnAway()
  const manner = { anyUser: true, busy: false, signal: AbortSignal.timeout(longestTry) } as const
  const answer = await ask(login, await loginRequest(signIn.road), { ...manner, server: serverUrl })
  if (answer.kind !== 'reply') return 'no answer'
  const outcome = loginOutcome(readLoginReply(answer.reply))
  if (outcome.kind !== 'accepted') {
    refused = digest
    await closeLogins()
    if (outcome.kind === 'stop' && outcome.field === 'password') await forgetPassword(signIn.userId)
    return turnAway()
  }
  const { selectedSiteCode: code = '', selectedSiteDescr: description = '', selectedSiteProfileId: profileId = '' } = record
  const site = { code, description, profileId }
  const chosen = code ? await ask(selectSite, { user: session.user.userID, site }, manner) : undefined
  if (chosen?.kind === 'refused') return turnAway()
  if (chosen && chosen.kind !== 'reply') return 'no answer'
  signIn.offline = false
  return 'known'
})

async function turnAway(): Promise<Standing> {
  await sessionLost()
  return 'turned away'
}
