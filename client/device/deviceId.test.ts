/*
 * Lets the phone miss the time limit at the start, then checks that `fetchDeviceId` still gets the
 * phone's own id, even from the late reply.
 */
import { expect, test, vi } from 'vitest'
import { readDevice } from '../../bridges/phone/device.ts'
import { phone } from '../../standin/phone/phone.ts'
import { fetchDeviceId } from './deviceId.ts'

test('a phone that is busy at the start signs in under its own id', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  let answer = (_: object): void => {}
  phone.answers['Device.getDeviceInfo'] = () => new Promise<object>((resolve) => (answer = resolve))
  const taken = vi.fn()
  const atStart = expect(readDevice(taken)).rejects.toThrow('in time')
  await vi.advanceTimersByTimeAsync(5000)
  await atStart
  // Kept aside, because another question to the phone would overwrite `answer` with its own
  // resolver.
  const first = answer
  const id = fetchDeviceId()
  first({ uuid: 'P-17', platform: 'Android', model: 'K9', version: '14' })
  await vi.advanceTimersByTimeAsync(5000)
  expect([await id, taken.mock.calls.length]).toEqual(['P-17', 1])
  vi.useRealTimers()
})
