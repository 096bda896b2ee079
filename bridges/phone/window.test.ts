import { expect, test, vi } from 'vitest'
import { phone } from '../../standin/phone/phone.ts'
import { getVersionNumber } from './appVersion.ts'
import { readNativeDetails } from './privateInfo.ts'
import { offerPlugins } from './window.ts'

type Plugin = Record<string, (...given: unknown[]) => void>
const page = window as unknown as { plugins: Record<string, Plugin> }
const native = { checkBandwidth: vi.fn() }
page.plugins = { appBandwith: native }
offerPlugins()

test('a plugin that the native side has put on the page stays', () => {
  expect(page.plugins.appBandwith).toBe(native)
})

test('a position that the phone does not find comes as an answer', async () => {
  phone.answers['GpsTracking.getCurrentLatLong'] = () => {
    throw 'No satellites'
  }
  const [found, failed] = [vi.fn(), vi.fn()]
  page.plugins.gpstracking!.getCurrentLatLong!(found, failed, ['2'])
  await expect.poll(() => found.mock.calls).toEqual([['No satellites']])
  expect(failed).not.toHaveBeenCalled()
  expect(phone.calls.at(-1)?.args).toEqual(['2'])
})

test('a callback that is none is named, and the phone left alone', () => {
  const log = vi.spyOn(console, 'log')
  const before = phone.calls.length
  page.plugins.gpstracking!.getGPSStatus!(() => {}, 'failed')
  page.plugins.gpstracking!.getCurrentLatLong!('found')
  expect(log.mock.calls.flat()).toEqual([
    'getGPSStatus failure: failure parameter not a function',
    'GpsTracking.getCurrentLatLong failure: success callback parameter must be a function',
  ])
  expect(phone.calls).toHaveLength(before)
})

test('a plugin that never answers keeps nobody waiting for ever', async () => {
  phone.answers['AppVersion.getVersionNumber'] = () => new Promise(() => {})
  vi.useFakeTimers()
  const end = expect(getVersionNumber()).rejects.toThrow('No answer')
  await vi.advanceTimersByTimeAsync(5000)
  await end
  vi.useRealTimers()
})

test.each([
  { text: '[{"url":"https://a.example","app_id":null}]', details: [{ url: 'https://a.example', app_id: '' }] },
  { text: '{"DETAILS":[{"url":"https://a.example"},7]}', details: [{ url: 'https://a.example' }] },
  { text: '{"url":"https://a.example"}', details: [] },
  { text: 'undefined', details: [] },
  { text: ' ', details: [] },
])('what the phone was set up with: $text', ({ text, details }) => {
  expect(readNativeDetails(text)).toEqual(details)
})
