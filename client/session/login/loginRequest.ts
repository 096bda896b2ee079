import { getAppName, getVersionNumber } from '../../../bridges/phone/appVersion.ts'
import { device } from '../../../bridges/phone/device.ts'
import { getDeviceIMEI } from '../../../bridges/phone/deviceDetails.ts'
import { logged } from '../../../kit/log.ts'
import type { DeviceBlock, LoginRequest } from '../../../wire/signIn/login.ts'
import { getDeviceName } from '../../core/platform.ts'
import { findNetworkProblem } from '../../core/requests/gates.ts'
import { session } from '../../core/session.ts'
import { type Road, signIn } from '../signIn.ts'

/** The login request of every road, also the one that verifies the device; `more` is what this one says beside user and password. */
export async function loginRequest(road: Road, more: Partial<LoginRequest> = {}): Promise<LoginRequest> {
  const PASSWORD = road === 'again' ? session.user.currPwd : signIn.digest
  const who = more.action === 'VERIFY_OTP' ? {} : { USER: signIn.userId, PASSWORD }
  const device = await deviceBlock(road, more.action !== 'VERIFY_OTP')
  return { action: 'MZLOGIN', ...who, conApplNm: session.application.conApplNm, ...more, device }
}

/** What the phone doesn't say is left out, and holds nobody up. */
const said = async (name: string, question: () => Promise<string>): Promise<string | undefined> => logged('MZLogin', name, question)

/** Phones whose plugins are silent cost their user one wait, not one for each of them: all are asked before the first answer is needed. */
export function askPhoneAhead(): void {
  void findNetworkProblem()
  void deviceBlock('connection form', true)
}

async function deviceBlock(road: Road, withVersion: boolean): Promise<Partial<DeviceBlock>> {
  const byCode = road === 'one-time code'
  const registers = byCode || road === 'connection form'
  const onPhone = !session.hostedMode
  const [imei, name, version] = await Promise.all([
    onPhone && registers ? said('getDeviceIMEI', getDeviceIMEI) : undefined,
    onPhone ? said('getAppName', getAppName) : undefined,
    onPhone && withVersion ? said('getVersionNumber', getVersionNumber) : undefined,
  ])
  session.device.imeiNumber = imei ?? session.device.imeiNumber
  return {
    ...(road !== 'again' && { DEVICETYPE: getDeviceName(), DEVICEUUID: device.uuid }),
    ...(registers && ({ DEVICEID: signIn.deviceId, ACTIVE: 'Y', DEVICEOS: 'browser' } as const)),
    ...(onPhone && { BATTERY_STATUS: session.device.batteryStatus, APP_NAME: name }),
    ...(onPhone && withVersion && { CURRENTAPKVERSION: version }),
    ...((onPhone || byCode) && { IMEI_NO: session.device.imeiNumber }),
  }
}
