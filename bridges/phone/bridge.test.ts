import { expect, test, vi } from 'vitest'
import { phone } from '../../standin/phone/phone.ts'
import { askPhone, patience } from './bridge.ts'
import { showGPSSettings } from './position.ts'
import { readUsageLog } from './usageLog.ts'

test('a plugin that says nothing costs one wait in five minutes; one that was only slow is asked at once', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  const answers: ((value: string) => void)[] = []
  phone.answers['GpsTracking.getGPSStatus'] = () => new Promise((resolve) => answers.push(resolve))
  const ask = async (wait: number): Promise<string> => {
    const answer = askPhone('GpsTracking', 'getGPSStatus').then(String, () => 'silent')
    await vi.advanceTimersByTimeAsync(wait)
    return answer
  }
  expect([await ask(patience), await ask(0), await ask(0), answers.length]).toEqual(['silent', 'silent', 'silent', 1])
  await vi.advanceTimersByTimeAsync(300_000)
  expect([await ask(patience), answers.length]).toEqual(['silent', 2])
  answers[1]!('true')
  await vi.advanceTimersByTimeAsync(0)
  phone.answers['GpsTracking.getGPSStatus'] = 'true'
  expect(await ask(0)).toBe('true')
  vi.useRealTimers()
})

test('a plugin that has nothing to say of one film is asked about the next one', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  phone.answers['ManageAttachementsLog.getLog'] = (name: string) => (name === '1' ? new Promise(() => {}) : '{"1":"PLAY"}')
  const first = readUsageLog('1').catch(() => 'silent')
  await vi.advanceTimersByTimeAsync(patience)
  expect([await first, await readUsageLog('2')]).toEqual(['silent', '{"1":"PLAY"}'])
  vi.useRealTimers()
})

test('who comes back from the settings goes on, also where their plugin doesn’t say so', async () => {
  phone.answers['GpsTracking.showGPSSettings'] = () => new Promise(() => {})
  const end = vi.fn()
  void showGPSSettings('2').then(end)
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  document.dispatchEvent(new Event('visibilitychange'))
  hidden.mockReturnValue(false)
  expect(end).not.toHaveBeenCalled()
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.waitFor(() => expect(end).toHaveBeenCalled(), 3000)
  hidden.mockRestore()
})
