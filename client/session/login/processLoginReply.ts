import { debug, logged } from '../../../kit/log.ts'
import { isNo } from '../../../wire/flags.ts'
import { removeMobileSession, requestApproval } from '../../../wire/signIn/deviceVerification.ts'
import { type LoginReply, readLoginReply } from '../../../wire/signIn/login.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { change } from '../../core/requests/change.ts'
import { type Stop, signIn } from '../signIn.ts'
import { text } from '../texts.ts'
import { loginOutcome } from './loginOutcome.ts'
import { closeLogins, keepReply } from './offlineLogin.ts'
import { takeUser } from './takeUser.ts'

/** What a login reply leads to: the session of an accepted user, or the reason why there is none. */
export async function processLoginReply(reply: string): Promise<Stop | undefined> {
  const login = readLoginReply(reply)
  const outcome = loginOutcome(login)
  if (outcome.kind !== 'accepted' && !signIn.offline) await closeLogins()
  switch (outcome.kind) {
    case 'stop':
      return { ...outcome, message: login.Message ? `${outcome.message}\n${login.Message}` : outcome.message }
    case 'ask for approval':
      return askForApproval(login)
    case 'verify by code': {
      const { verifyDevice } = await import('./verifyDevice.ts')
      const verified = await verifyDevice(Boolean(login.USER_NAME || login.USER_LEVEL))
      if (verified === undefined) return {}
      if (verified) return processLoginReply(verified)
      break // accepted, and nothing more is said
    }
    case 'accepted':
      if (signIn.offline) break
      await settleOnline(login)
      await keepReply(reply)
  }
  await takeUser(login)
  if (!signIn.offline) await logged('MZLogin', 'promptUpgrade', () => tellOfUpgrade(login))
  return undefined
}

/** Few are told; for the others the prompt and what it draws with needn't be loaded. */
async function tellOfUpgrade(login: LoginReply): Promise<void> {
  if (login.upgradeMessage || login.recommendedMessage) await (await import('./upgradePrompt.ts')).promptUpgrade(login)
}

/** Once a session: the one that its user has left elsewhere ends, and he reads what the server has to say to him. */
export async function settleOnline({ Message, SESSEXIST, mobileSessionId }: LoginReply): Promise<void> {
  if (SESSEXIST && !isNo(SESSEXIST)) {
    const args = { user: signIn.userId, session: mobileSessionId }
    const answer = await change(removeMobileSession, args, { server: signIn.serverUrl, sender: 'newcomer', unsure: 'harmless' })
    debug(`response for action REMOVE_MOBILE_SESSION ==> ${answer.kind === 'reply' ? answer.reply : answer.kind}`)
  }
  if (Message) await ZynAlert.showAlert(Message)
}

async function askForApproval({ USER_CODE, REMOTE_HOST }: LoginReply): Promise<Stop> {
  if (!(await ZynAlert.confirm(text.requestApproval, text.sendRequest, text.cancel))) return {}
  const manner = { server: signIn.serverUrl, sender: 'anybody', unsure: 'harmless' } as const
  const answer = await change(requestApproval, { USER_CODE, REMOTE_HOST }, manner)
  if (answer.kind === 'reply') return { message: text.approvalPending }
  return 'message' in answer ? { message: answer.message } : {}
}
