import { beforeEach, expect, test } from 'vitest'
import '../../../standin/phone/phone.ts'
import { session } from '../../core/session.ts'
import { beginSignIn, type Road } from '../signIn.ts'
import { loginRequest } from './loginRequest.ts'

const device = ['DEVICETYPE', 'DEVICEUUID']
const registration = ['ACTIVE', 'DEVICEID', 'DEVICEOS']
const phone = ['APP_NAME', 'BATTERY_STATUS', 'CURRENTAPKVERSION', 'IMEI_NO']

beforeEach(() => beginSignIn({ userId: 'DEMO', digest: 'typed' }))

test.each<[Road, boolean, string[]]>([
  ['connection form', false, [...device, ...registration, ...phone]],
  ['connection form', true, [...device, ...registration]],
  ['plain form', false, [...device, ...phone]],
  ['one-time code', false, [...device, ...registration, ...phone]],
  ['one-time code', true, [...device, ...registration, 'IMEI_NO']],
  ['again', false, phone],
  ['again', true, []],
])('by the %s (hosted: %s) the server learns of the device', async (road, hosted, names) => {
  session.hostedMode = hosted
  const request = await loginRequest(road)
  expect(Object.keys(request.device).sort()).toEqual([...names].sort())
})

test('the chosen application gets the digest of the session, a one-time code stands for itself', async () => {
  session.user.currPwd = 'accepted'
  expect(await loginRequest('again')).toMatchObject({ action: 'MZLOGIN', USER: 'DEMO', PASSWORD: 'accepted' })
  const byCode = await loginRequest('one-time code', { action: 'VERIFY_OTP', OTP: '12345' })
  expect(byCode).toMatchObject({ action: 'VERIFY_OTP', OTP: '12345' })
  expect(byCode).not.toHaveProperty('PASSWORD')
  expect(byCode.device).not.toHaveProperty('CURRENTAPKVERSION')
})
