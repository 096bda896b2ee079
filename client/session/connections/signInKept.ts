import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { session } from '../../core/session.ts'
import { forgetPassword, keptPassword } from '../credentials/keptPassword.ts'
import { logInToStored } from '../login/logInTo.ts'
import { signIn } from '../signIn.ts'
import { comeBack } from './comeBack.ts'
import { PasswordPage } from './PasswordPage.ts'
import type { StoredConnection } from './StoredConnection.ts'
import { text } from './texts.ts'

/** Signs the user of a connection in with the password that he has left here, up to his first page. */
export async function signInKept(record: StoredConnection, from: WallToWallPanel): Promise<void> {
  const digest = await keptPassword(record.curUser ?? '', record.currhostUrl)
  if (!digest) return askAnew(record, from)
  const stop = await logInToStored(record, digest)
  if (!stop) return comeBack(record, from)
  // Without a network no server was asked, and the kept password may still be right.
  const isChanged = stop.field === 'password' && !signIn.offline
  // The usual message speaks of a password that was typed.
  const message = isChanged ? text.passwordChanged : stop.message
  if (message) await ZynAlert.showAlert(message)
  if (stop.field !== 'password') return
  if (isChanged) await forgetPassword(signIn.userId, signIn.serverUrl)
  askAnew(record, from)
}

/** Who comes in by one-time codes knows no password: he goes on from where he has come. */
function askAnew(record: StoredConnection, from: WallToWallPanel): void {
  if (session.page.loginMethod !== 'OTP') new PasswordPage(record, from).enter()
}
