/*
 * Prepares the session for a new visit and then hands over to authenticate, whose result it passes
 * on. A stored connection is first turned into the same input as a filled-in form, so both take
 * one path. The old visit has to end before the new values are set, and these must be in place
 * before authenticate reads them.
 */
import { hasPhone } from '../../../bridges/phone/bridge.ts'
import { type DeviceType, deviceTypes, session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { fetchDeviceId } from '../../device/deviceId.ts'
import type { StoredConnection } from '../connections/StoredConnection.ts'
import { endVisit } from '../enterServer.ts'
import { beginSignIn, type SignIn, type Stop } from '../signIn.ts'
import { authenticate } from './authenticate.ts'
import { askPhoneAhead } from './loginRequest.ts'

type Visit = Pick<SignIn, 'userId' | 'digest' | 'serverUrl'> &
  Partial<SignIn> & {
    application: string
    deviceType: DeviceType | undefined
  }

/** From who wants in, and where, to an accepted sign-in; gives what ended it before that. */
export async function logInTo({ application, deviceType, ...given }: Visit): Promise<Stop | undefined> {
  const { userId, serverUrl } = given
  await endVisit()
  session.sessionCheckBypassed = false
  if (hasPhone()) askPhoneAhead()
  // Awaited before beginSignIn, which takes the ID along with the rest.
  const deviceId = await fetchDeviceId()
  session.device.deviceType = deviceType
  beginSignIn({ ...given, deviceId })
  await ZynStorage.setItem('userName', userId)
  // An empty address is not stored, so the last named one remains for lastProtocol to read.
  if (serverUrl) await ZynStorage.setItem('hostUrl', serverUrl)
  session.server.hostUrl = serverUrl
  session.application.conApplNm = application
  return authenticate()
}

/** The same for a connection that is on the device. */
export function logInToStored(record: StoredConnection, digest: string): Promise<Stop | undefined> {
  // Fields absent from the record become empty texts; an unknown device type gives way to the
  // session's.
  const { curUser = '', currhostUrl = '', selectedAppName = '', selectedDeviceType } = record
  return logInTo({
    userId: curUser,
    digest,
    serverUrl: currhostUrl,
    hosted: session.hostedMode,
    application: selectedAppName,
    deviceType: deviceTypes.find((one) => one === selectedDeviceType) ?? session.device.deviceType,
  })
}
