import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import type { Exchange } from '../../../wire/exchange.ts'
import { serverInfo } from '../../../wire/signIn/serverInfo.ts'
import { session } from '../session.ts'
import { ZynStorage } from '../storage/ZynStorage.ts'
import { type Answer, ask, type Manner } from './ask.ts'
import { findNetworkProblem } from './gates.ts'

const dialog = page.getByRole('alertdialog')
const question: Exchange<object, string> = { ...serverInfo, readOwn: undefined, read: (text) => text }
const go = (manner?: Manner): Promise<Answer<string>> => ask(question, {}, { gates: true, ...manner })
const calls = (action: string): number => phone.calls.filter((call) => call.action === action).length
const goOnPhone = async (option: string, answers: Record<string, unknown>): Promise<void> => {
  await ZynStorage.setItem('GEO_POS_OPTION', option)
  Object.assign(phone.answers, { 'AppNetworkBandwidth.checkBandwidth': 'Good', 'GpsTracking.getCurrentLatLong': '', ...answers })
}

beforeEach(() => {
  openStartPage()
  session.device.platform = 'ANDROID'
  session.position.geoPosStatus = false
  phone.calls.length = 0
})

test('a poor network holds requests back and is told once', async () => {
  await goOnPhone('0', { 'AppNetworkBandwidth.checkBandwidth': 'Signal POOR (2G)' })
  const both = Promise.all([go(), go()])
  await expect.element(dialog).toHaveTextContent('Poor Network')
  await dialog.getByText('OK').click()
  const held = { kind: 'not sent', why: 'poor network' }
  expect(await both).toEqual([held, held])
  expect(dialog.elements()).toEqual([])
  // The end of a wizard is for its editor to deal with.
  const ended = await go({ record: { object: 'order', form: 1, step: 'finish' } })
  expect(ended).toMatchObject({ reply: expect.stringContaining('<Detail1>endTransactionWizard</Detail1>'), stored: true })
})

test('a bandwidth plugin that keeps failing stops nobody who has a network', async () => {
  const fail = (): never => {
    throw 'No permission'
  }
  await goOnPhone('0', { 'AppNetworkBandwidth.checkBandwidth': fail })
  expect(await go()).toMatchObject({ kind: 'reply' })
})

test('a bandwidth plugin that never answers is waited for once, and asked again after some minutes', async () => {
  await goOnPhone('0', { 'AppNetworkBandwidth.checkBandwidth': () => new Promise(() => {}) })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  const problem = findNetworkProblem()
  await vi.advanceTimersByTimeAsync(10_000)
  expect([await problem, await findNetworkProblem(), calls('checkBandwidth')]).toEqual([undefined, undefined, 1])
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'POOR'
  await vi.advanceTimersByTimeAsync(300_000)
  expect(await findNetworkProblem()).toBe('Poor Network')
  vi.useRealTimers()
})

const askedForPosition = 'Device GPS is OFF'
test.each([
  ['0', 'false', undefined, undefined, 'reply'],
  ['1', 'true', undefined, undefined, 'reply'],
  ['1', 'false', askedForPosition, 'OK', 'reply'],
  ['1', 'false', askedForPosition, 'CANCEL', 'not sent'],
  ['2', 'false', 'Please turn ON GPS and Try Again.', 'OK', 'not sent'],
  ['9', 'false', 'GPS Configuration', 'OK', 'not sent'],
])('position option %s with the GPS on: %s', async (option, status, message, answer, kind) => {
  await goOnPhone(option, { 'GpsTracking.getGPSStatus': status })
  const asked = go()
  if (message) await expect.element(dialog).toHaveTextContent(message)
  if (answer) await dialog.getByRole('button', { name: answer }).click()
  expect(await asked).toMatchObject({ kind })
  expect(calls('showGPSSettings')).toBe(option === '2' ? 1 : 0)
  if (option === '0') expect(calls('getGPSStatus')).toBe(0)
  // Who has agreed to go on without a position isn't asked again.
  if (answer === 'OK' && kind === 'reply') expect(await go()).toMatchObject({ kind })
})

const positionAt = (degrees: number): string => `<POS><LATITUDE>${degrees}</LATITUDE><LONGITUDE>${degrees}</LONGITUDE></POS>`
const retry = 'Unable to get geo location'
test.each([
  ['2', ['Retry', 'CANCEL'], 'not sent', ''],
  ['1', ['Send anyway'], 'reply', ''],
  ['2', ['Retry'], 'reply', '56.1, 56.1'],
])('with option %s and no satellites a record that is finished waits, and after %j it is: %s', async (option, answers, kind, position) => {
  session.position.currentGeoPos = ''
  forgetUser()
  await goOnPhone(option, { 'GpsTracking.getGPSStatus': 'true', 'GpsTracking.getCurrentLatLong': positionAt(0) })
  const finish = () => go({ record: { object: 'order', form: 1, step: 'finish' } })
  expect(await go()).toMatchObject({ kind: 'reply' }) // everything else goes at once
  const asked = finish()
  for (const [index, answer] of answers.entries()) {
    await expect.element(dialog).toHaveTextContent(retry)
    if (position && index === answers.length - 1) phone.answers['GpsTracking.getCurrentLatLong'] = positionAt(56.1)
    await dialog.getByRole('button', { name: answer }).click()
  }
  expect(await asked).toMatchObject({ kind })
  expect(session.position.currentGeoPos).toBe(position || '0, 0')
  // A known position serves at once, and who does without one has said so.
  if (kind === 'reply') expect(await finish()).toMatchObject({ kind })
})

test('who has overlooked that his browser asks for his position waits once, and is then asked by the client', async () => {
  await goOnPhone('1', {})
  session.device.platform = 'OTHER'
  const asked = vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation(() => {})
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const first = go()
  await vi.waitUntil(() => asked.mock.calls.length > 0)
  await vi.advanceTimersByTimeAsync(35_000)
  vi.useRealTimers()
  await expect.element(dialog).toHaveTextContent('timed out')
  await dialog.getByRole('button', { name: 'OK' }).click()
  expect([await first, await go()]).toMatchObject([{ kind: 'reply' }, { kind: 'reply' }])
  // He answers after all.
  for (const [, refused] of asked.mock.calls) refused?.({ code: 1 } as GeolocationPositionError)
  asked.mockRestore()
})

test('a phone that cannot say whether its GPS is on still tells where its user has gone', async () => {
  session.position.currentGeoPos = ''
  const fail = (): never => {
    throw 'Not supported'
  }
  for (const place of [56.1, 57.2]) {
    await goOnPhone('1', { 'GpsTracking.getGPSStatus': fail, 'GpsTracking.getCurrentLatLong': positionAt(place) })
    const placeAfterRequest = async (): Promise<string> => {
      await go()
      return session.position.currentGeoPos
    }
    await expect.poll(placeAfterRequest).toBe(`${place}, ${place}`)
  }
})

test('who turns the GPS on in the settings goes on with what he was doing', async () => {
  let status = 'false'
  const settings = (): void => {
    status = 'true'
  }
  await goOnPhone('3', { 'GpsTracking.getGPSStatus': () => status, 'GpsTracking.showGPSSettings': settings })
  expect(await go()).toMatchObject({ kind: 'reply' })
})
