import { busy } from '../../../kit/popups/busy.ts'
import { queryText } from '../../../kit/requests/queryText.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { type LoginRequest, login } from '../../../wire/signIn/login.ts'
import { type ServerInfo, serverInfo } from '../../../wire/signIn/serverInfo.ts'
import { ask } from '../../core/requests/ask.ts'
import { caller } from '../../core/requests/caller.ts'
import { checkBandwidth, checkIsNetworkActiveFirst, forgetFirstNetworkCheck } from '../../core/requests/gates.ts'
import { whyNoAnswer } from '../../core/requests/refusalMessage.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { text as frame } from '../../core/texts.ts'
import { goOnOffline } from '../enterServer.ts'
import { type Stop, signIn } from '../signIn.ts'
import { text } from '../texts.ts'
import { loginRequest } from './loginRequest.ts'
import { keptReply } from './offlineLogin.ts'
import { processLoginReply } from './processLoginReply.ts'
import { sendLogin } from './sendLogin.ts'

/** Who can work without the server waits no longer to learn that it says nothing. */
const shortGreeting = 10_000

/** From user and password to an accepted sign-in; gives what ended it before that. */
export async function authenticate(): Promise<Stop | undefined> {
  if (signIn.offline) return authenticateOffline()
  const quality = await busy(text.authenticatingUser, checkBandwidth)
  if (quality === undefined) return {}
  const needsNetwork = session.hostedMode && signIn.road === 'connection form'
  if (quality.includes('POOR') && !needsNetwork) return authenticateOffline()
  const kept = needsNetwork ? undefined : await keptReply()
  const canStayAway = kept?.kind === 'reply' && kept.text !== ''
  const stop = (await findServer(canStayAway ? AbortSignal.timeout(shortGreeting) : undefined)) ?? (await authenticateOnline())
  // Many networks are gone without the phone's saying so, and those of hotels answer in the server's place.
  const away = [frame.noConnection, frame.needsNetwork, text.checkServer]
  return canStayAway && away.includes(stop?.message ?? '') ? authenticateOffline() : stop
}

/** What a user proves himself by goes to a server of the suite only. */
export async function findServer(signal?: AbortSignal): Promise<Stop | undefined> {
  checkIsNetworkActiveFirst(() => {}) // what it finds out, the next request does too
  const answer = await ask(serverInfo, {}, { server: signIn.serverUrl, sender: 'anybody', busy: text.authenticatingUser, signal })
  if (answer.kind === 'reply') {
    await useFormats(answer.reply)
    return undefined
  }
  forgetFirstNetworkCheck()
  if (answer.kind === 'signed out') return {}
  // An answer of any other kind comes from another kind of server.
  const isAway = answer.kind === 'not sent' || (answer.kind === 'failed' && answer.status !== 200)
  return { message: isAway ? whyNoAnswer() : text.checkServer, field: 'server' }
}

/** Page scripts and components read them on the device. */
async function useFormats({ APPL_DATE_FORMAT, APPL_DATETIME_FORMAT }: ServerInfo): Promise<void> {
  Object.assign(session.server, { applDateTime: APPL_DATE_FORMAT, applDateTimeFormat: APPL_DATETIME_FORMAT })
  await ZynStorage.setItem('APPL_DATE_FORMAT', APPL_DATE_FORMAT)
  await ZynStorage.setItem('APPL_DATETIME_FORMAT', APPL_DATETIME_FORMAT)
}

/** Those of the last server, where none are known for this one. */
const lastFormats = async (): Promise<ServerInfo> => ({
  APPL_DATE_FORMAT: await ZynStorage.getItem('APPL_DATE_FORMAT'),
  APPL_DATETIME_FORMAT: await ZynStorage.getItem('APPL_DATETIME_FORMAT'),
})

async function authenticateOnline(): Promise<Stop | undefined> {
  const request = await loginRequest(signIn.road)
  const answer = await sendLogin(request, { server: signIn.serverUrl, busy: text.authenticatingUser })
  if (answer.kind !== 'reply') return 'message' in answer ? { message: answer.message } : {}
  rememberAddress(request)
  return processLoginReply(answer.reply)
}

/** By this request the phone can sign the same user in again. */
export function rememberAddress(request: LoginRequest): void {
  signIn.authenticateUrl = `${signIn.serverUrl}/vetra/AuthenticateServlet?${queryText(login.parameters(request, caller()))}`
}

/** The reply of an earlier sign-in stands for the server's. */
async function authenticateOffline(): Promise<Stop | undefined> {
  goOnOffline()
  const kept = await keptReply()
  if (kept.kind === 'unknown' && signIn.road === 'plain form') return { message: fillIn(text.noCacheData, signIn.userId) }
  if (kept.kind !== 'reply') return { message: text.noStoredReply, field: 'password' }
  if (!kept.text) return { message: frame.poorNetwork }
  await useFormats(kept.formats ?? (await lastFormats()))
  return processLoginReply(kept.text)
}
