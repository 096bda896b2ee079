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
  const isChange = signIn.applicationChange
  signIn.applicationChange = false
  const isOpen = await logged(
    'MZLogin',
    'processUserData',
    () => openApplication(application, isChange),
    tellError(text.applicationException),
  )
  if (!isOpen) return false
  session.application.conApplNm = application
  if (!(await logged('MZLogin', 'getDisplayLabels', () => getDescription(application), tellError(text.labelsException)))) return false
  if (!isChange) await drawNoOfSites(from)
  return true
}

/** Whoever changes his application is signed in to the server, and stays at his site. */
async function openApplication(application: string, isChange: boolean): Promise<boolean> {
  if (!signIn.connection || !(await isStored({ ...signIn.record, selectedAppName: application })))
    return isChange || requestServer(application)
  await ZynAlert.showAlert(text.connectionExists)
  return false
}

/** The server learns which application the user is in; it may refuse him this one. */
async function requestServer(application: string): Promise<boolean> {
  const request = await loginRequest('again', { conApplNm: application })
  const reply = await insist(() => ask(login, request, { busy: text.loadingApplication }), text.loginNotSent)
  if (reply === undefined) return false
  const outcome = loginOutcome(readLoginReply(reply))
  if (outcome.kind !== 'accepted') {
    await ZynAlert.showAlert(outcome.kind === 'stop' ? outcome.message : text.authenticationFailed)
    return false
  }
  // The stored address of the login leads back to this application, not to the one that the start page names.
  signIn.authenticateUrl = signIn.authenticateUrl.replace(/\bconApplNm=[^&]*/, `conApplNm=${encodeURIComponent(application)}`)
  return true
}

async function getDescription(application: string): Promise<boolean> {
  const description = await insist(() => describeApplication(application))
  Object.assign(signIn.record, { selectedAppName: application, ...description })
  return description !== undefined
}
