import { logged } from '../../kit/log.ts'
import { login, readLoginReply } from '../../wire/login.ts'
import { ask } from '../core/ask.ts'
import { session } from '../core/session.ts'
import type { WallToWallPanel } from '../core/WallToWallPanel.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { isStored } from './connections.ts'
import { describeApplication } from './describeApplication.ts'
import { insist, tellError } from './insist.ts'
import { loginOutcome } from './loginOutcome.ts'
import { loginRequest } from './loginRequest.ts'
import { drawNoOfSites } from './SitesPage.ts'
import { signIn } from './signIn.ts'
import { text } from './texts.ts'

/** The way on from a chosen application. False when it ended there; the user knows why. */
export async function processUserData(application: string, from: WallToWallPanel): Promise<boolean> {
  const goesOn = await logged('MZLogin', 'processUserData', () => openApplication(application), tellError(text.applicationException))
  if (!goesOn) return false
  if (!signIn.applicationChange) await drawNoOfSites(from)
  signIn.applicationChange = false
  return true
}

async function openApplication(application: string): Promise<boolean> {
  const { record } = signIn
  if (signIn.connection && (await isStored({ ...record, selectedAppName: application }))) {
    await ZynAlert.showAlert(text.connectionExists)
    return false
  }
  if (!signIn.applicationChange && !(await requestServer(application))) return false
  session.application.conApplNm = application
  const description = await insist(() => describeApplication(application))
  if (description) Object.assign(record, { selectedAppName: application, ...description })
  return description !== undefined
}

/** The server learns which application the user is in; it may refuse him this one. */
async function requestServer(application: string): Promise<boolean> {
  const request = await loginRequest('again', { conApplNm: application })
  const reply = await insist(() => ask(login, request, { busy: text.loadingApplication }), text.loginNotSent)
  if (reply === undefined) return false
  const outcome = loginOutcome(readLoginReply(reply))
  if (outcome.kind === 'accepted') return true
  await ZynAlert.showAlert(outcome.kind === 'stop' ? outcome.message : text.authenticationFailed)
  return false
}
