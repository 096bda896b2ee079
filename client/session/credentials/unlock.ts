import { hasPhone } from '../../../bridges/phone/bridge.ts'
import { authenticate, checkSupport } from '../../../bridges/phone/touchId.ts'
import { logged } from '../../../kit/log.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { within } from '../../../kit/within.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { session } from '../../core/session.ts'
import type { StoredConnection } from '../connections/StoredConnection.ts'
import { keptPassword } from './keptPassword.ts'
import { type PinAnswer, PinPage } from './PinPage.ts'
import { storedPin } from './pin.ts'
import { text } from './texts.ts'

const longestCheck = 3000

/**
 * Whether a user of this device is who he says: by his finger, else by his PIN. Once he is, `keptPassword` signs him in. "password"
 * and "one-time code" name the page on which he goes on; after "refused" only a password that he types counts. "left" leaves him
 * where he was.
 */
export async function unlock(
  record: StoredConnection,
  from: WallToWallPanel,
): Promise<'unlocked' | 'refused' | 'password' | 'one-time code' | 'left'> {
  const { curUser: userId = '', currhostUrl } = record
  // Finger and PIN stand for a kept password, and open nothing without it.
  if (!(await keptPassword(userId, currhostUrl))) return otherWay()
  const finger = await readFinger(userId)
  if (finger === 'true') return 'unlocked'
  if (finger === 'ShowPassword' || finger?.toLowerCase() === 'cancel') return 'refused'
  const pin = await storedPin(userId, currhostUrl)
  if (!pin) return finger === undefined ? otherWay() : 'refused'
  const answer = await askForPin(record, pin, from)
  return answer === 'forgotten' ? otherWay() : answer
}

const otherWay = (): 'password' | 'one-time code' => (session.page.loginMethod === 'OTP' ? 'one-time code' : 'password')

/** The phone's answer; nothing where it has no sensor. */
async function readFinger(userId: string): Promise<string | undefined> {
  if (!hasPhone() || session.hostedMode) return undefined
  const support = await logged('TouchID', 'checkSupport', () => within(longestCheck, checkSupport()))
  if (checkNull(support) !== 'true') return undefined
  return authenticate(fillIn(text.authenticateFor, userId)).catch(String)
}

/** After the right PIN the page from which the user came is shown again: he finds it there, should the sign-in fail. */
async function askForPin(record: StoredConnection, pin: string, from: WallToWallPanel): Promise<PinAnswer> {
  const answer = await new Promise<PinAnswer>((answer) => new PinPage(from, record, pin, answer).enter())
  if (answer === 'unlocked') from.enter()
  return answer
}
