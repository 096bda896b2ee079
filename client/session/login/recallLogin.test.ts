import { afterEach, expect, test, vi } from 'vitest'
import { phone } from '../../../standin/phone/phone.ts'
import { LoginForm } from './LoginForm.ts'
import { presetServer } from './recallLogin.ts'

afterEach(() => vi.useRealTimers())

const named = 'orders.tornholm.example'

test.each([
  [9, '', named],
  [9, 'test.tornholm.example', 'test.tornholm.example'],
  [4, 'test.tornholm.example', named],
])('a phone names its server after %s seconds, while "%s" stands in the form: then it is "%s"', async (seconds, entered, expected) => {
  vi.useFakeTimers()
  const answer = JSON.stringify([{ url: named }])
  phone.answers['PrivateInfo.getPrivateInfo'] = () => new Promise((resolve) => setTimeout(resolve, seconds * 1000, answer))
  const form = new LoginForm('', () => {})
  form.set('server', entered)
  const preset = presetServer(form)
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  await preset
  expect([form.entry.server, form.isServerLocked]).toEqual([expected, expected === named])
})
