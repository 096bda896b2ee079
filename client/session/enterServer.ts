import { logged } from '../../kit/log.ts'
import { shared } from '../../kit/shared.ts'
import { within } from '../../kit/within.ts'
import { readLoginReply } from '../../wire/signIn/login.ts'
import { selectSite } from '../../wire/signIn/sites.ts'
import { tell } from '../core/news.ts'
import { ask } from '../core/requests/ask.ts'
import { heldRequests } from '../core/requests/heldRequests.ts'
import { enterServerBy, type Standing } from '../core/requests/serverSession.ts'
import { sessionLost } from '../core/requests/sessionCheck.ts'
import { ownsSession } from '../core/requests/sessionMark.ts'
import { session } from '../core/session.ts'
import { holdPlace } from '../core/storage/holdPlace.ts'
import { checkBuildVersion } from './connections/connections.ts'
import { forgetPassword } from './credentials/keptPassword.ts'
import { loginOutcome } from './login/loginOutcome.ts'
import { loginRequest } from './login/loginRequest.ts'
import { closeLogins, keepReply } from './login/offlineLogin.ts'
import { settleOnline } from './login/processLoginReply.ts'
import { sendLogin } from './login/sendLogin.ts'
import { noteUser } from './login/takeUser.ts'
import { signIn } from './signIn.ts'

/** A request waits for the late sign-in, and its user for the request. */
const longestTry = 15_000
/** Where the last try has got no answer at all, no tap waits that long again: the sign-in goes on without it. */
const shortWait = 2_000
let isSilent = false

/** Replaced each time that a user comes or goes: the answer to a late sign-in counts only in the visit in which it began. */
let visit = {}
/** In which the server has refused the password: it isn't sent again, for after a few times that would lock the user out. */
let refused: object | undefined
let lateSignIn: Promise<unknown> | undefined
/** The server is where its user has gone in another page. */
let isAstray = false

/**
 * The sign-in of a user who has come in without a network, once there is one. Until then the server may take the phone for that of a
 * colleague who had it before him and couldn't sign out: what one of them enters must not be booked for the other.
 */
async function enterServer(isPatient: boolean): Promise<Standing | 'unseen'> {
  if (!session.user.userID) return 'known'
  const place = heldRequests.areHeld ? 'held' : holdPlace()
  if (place === 'unseen') return 'unseen'
  if (place === 'taken back') isAstray = true
  if (!signIn.offline) return isAstray ? leadBack() : 'known'
  const entering = signInNow()
  return isSilent && !isPatient ? within(shortWait, entering).catch(() => 'no answer') : entering
}
enterServerBy(enterServer)

/** The user comes in without the server. Once there is a network he is signed in there before his first request. */
export function goOnOffline(): void {
  signIn.offline = true
}

/**
 * Before the user signs out, or another one signs in: none of his requests leaves any more, and a late sign-in that has left already is
 * waited for. It would reach the server even if it were aborted here, and take the session away from the next user.
 */
export async function endVisit(): Promise<void> {
  heldRequests.hold()
  visit = {}
  if (lateSignIn) await within(longestTry, lateSignIn).catch(() => {})
}

const signInNow = shared((): Promise<Standing> => {
  const work = signInLate().finally(() => {
    lateSignIn = undefined
  })
  lateSignIn = work
  return work
})

/** To the site that the user sees. He isn't signed in anew: he may have signed out in the other page. */
const leadBack = shared(async (): Promise<Standing> => {
  const standing = await enterSite(AbortSignal.timeout(longestTry), turningAway(visit))
  isAstray = standing !== 'known'
  return standing
})

async function enterSite(signal: AbortSignal, turnAway: () => Standing): Promise<Standing> {
  const { selectedSiteCode: code = '', selectedSiteDescr: description = '', selectedSiteProfileId: profileId = '' } = signIn.record
  if (!code) return 'known'
  const args = { user: session.user.userID, site: { code, description, profileId } }
  const { kind } = await ask(selectSite, args, { busy: false, signal, sender: 'anybody' })
  if (kind === 'refused') return turnAway()
  return kind === 'reply' ? 'known' : kind === 'signed out' ? 'turned away' : 'no answer'
}

const turningAway = (began: object) => (): Standing => {
  if (visit === began) void sessionLost()
  return 'turned away'
}

async function signInLate(): Promise<Standing> {
  const began = visit
  const isOver = (): boolean => visit !== began
  const turnAway = turningAway(began)
  const { userId, digest, serverUrl } = signIn
  if (began === refused) return turnAway()
  const hadSession = ownsSession()
  const request = await loginRequest(signIn.road)
  if (isOver()) return 'turned away'
  const manner = { busy: false, signal: AbortSignal.timeout(longestTry) } as const
  const answer = await sendLogin(request, { ...manner, server: serverUrl })
  isSilent = manner.signal.aborted
  // A guest network answers in the server's place, with a page of its own.
  const said = answer.kind === 'reply' ? answer.reply : ''
  const reply = said && logged('enterServer', 'signInLate', () => readLoginReply(said))
  if (!reply) return 'no answer'
  const outcome = loginOutcome(reply)
  if (outcome.kind !== 'accepted') {
    refused = began
    await closeLogins({ userId, digest, serverUrl })
    if (outcome.kind === 'stop' && outcome.field === 'password') await forgetPassword(userId, serverUrl)
    return turnAway()
  }
  if (isOver() || !ownsSession()) return turnAway()
  const standing = await enterSite(manner.signal, turnAway)
  if (standing !== 'known') return standing
  if (isOver()) return turnAway()
  signIn.offline = false
  // He has come in by what the server said at an earlier time.
  await keepReply(said)
  await noteUser(reply)
  await checkBuildVersion()
  // His request doesn't wait until he has read what the server has to say to him.
  if (!hadSession) void logged('enterServer', 'settleOnline', () => settleOnline(reply))
  tell('signed in late', {})
  return 'known'
}
