import { logged } from '../../../kit/log.ts'
import { login, readLoginReply } from '../../../wire/signIn/login.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { isStored } from '../connections/connections.ts'
import { insist, tellError } from '../login/insist.ts'
import { loginOutcome } from '../login/loginOutcome.ts'
import { loginRequest } from '../login/loginRequest.ts'
import { signIn } from '../signIn.ts'
import { describeApplication } from './describeApplication.ts'
import { drawNoOfSites, findSites } from './SitesPage.ts'
import { text } from './texts.ts'

/** The way on from a chosen application. False when it ended there; the user knows why. */
export async function processUserData(application: string, from: WallToWallPanel): Promise<boolean> {
  const open = (): Promise<boolean> => openApplication(application)
  if (!(await logged('MZLogin', 'processUserData', open, tellError(text.applicationException)))) return false
  const sites = findSites() // while the server says what it calls the application
  if (!(await enterApplication(application))) return false
  await drawNoOfSites(from, sites)
  return true
}

async function openApplication(application: string): Promise<boolean> {
  if (!signIn.connection || !(await isStored({ ...signIn.record, selectedAppName: application }))) return requestServer(application)
  await ZynAlert.showAlert(text.connectionExists)
  return false
}

/** The server learns which application the user is in; it may refuse him this one. */
async function requestServer(application: string): Promise<boolean> {
  const more = { conApplNm: application }
  const request = await loginRequest('again', more)
  const reply = await insist(() => ask(login, request, { sender: 'newcomer', busy: text.loadingApplication }), text.loginNotSent)
  if (reply === undefined) return false
  let outcome = loginOutcome(readLoginReply(reply))
  if (outcome.kind === 'verify by code') {
    const { verifyDevice } = await import('../login/verifyDevice.ts')
    const verified = await verifyDevice(true, more)
    if (!verified) return verified === ''
    outcome = loginOutcome(readLoginReply(verified))
  }
  if (outcome.kind === 'accepted') return true
  await ZynAlert.showAlert(outcome.kind === 'stop' ? outcome.message : text.authenticationFailed)
  return false
}

/** From now on the user is in this application. False when the server doesn't say what it must know of it: he stays where he was. */
export async function enterApplication(application: string): Promise<boolean> {
  const describe = () => insist(() => describeApplication(application))
  const description = await logged('MZLogin', 'getDisplayLabels', describe, tellError(text.labelsException))
  if (!description) return false
  session.application.conApplNm = application
  Object.assign(signIn.record, { selectedAppName: application, ...description })
  // The stored address of the login leads back to this application, not to the one in which the session began.
  signIn.authenticateUrl = signIn.authenticateUrl.replace(/\bconApplNm=[^&]*/, `conApplNm=${encodeURIComponent(application)}`)
  return true
}
