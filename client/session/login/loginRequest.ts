import { getAppName, getVersionNumber } from '../../../bridges/phone/appVersion.ts'
import { device } from '../../../bridges/phone/device.ts'
import { getDeviceIMEI } from '../../../bridges/phone/deviceDetails.ts'
import { logged } from '../../../kit/log.ts'
import type { DeviceBlock, LoginRequest } from '../../../wire/signIn/login.ts'
import { getDeviceName } from '../../core/platform.ts'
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

async function deviceBlock(road: Road, withVersion: boolean): Promise<Partial<DeviceBlock>> {
  const byCode = road === 'one-time code'
  const registers = byCode || road === 'connection form'
  const onPhone = !session.hostedMode
  if (onPhone && registers) session.device.imeiNumber = (await said('getDeviceIMEI', getDeviceIMEI)) ?? session.device.imeiNumber
  return {
    ...(road !== 'again' && { DEVICETYPE: getDeviceName(), DEVICEUUID: device.uuid }),
    ...(registers && ({ DEVICEID: signIn.deviceId, ACTIVE: 'Y', DEVICEOS: 'browser' } as const)),
    ...(onPhone && { BATTERY_STATUS: session.device.batteryStatus, APP_NAME: await said('getAppName', getAppName) }),
    ...(onPhone && withVersion && { CURRENTAPKVERSION: await said('getVersionNumber', getVersionNumber) }),
    ...((onPhone || byCode) && { IMEI_NO: session.device.imeiNumber }),
  }
}
