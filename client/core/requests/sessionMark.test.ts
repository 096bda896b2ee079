import { beforeEach, expect, test, vi } from 'vitest'
import { openStartPage } from '../../../tools/openStartPage.ts'
import type { Answer } from './ask.ts'
import { holdsSession, joinSession, leaveSession, ownsSession, signInAs } from './sessionMark.ts'

const server = 'https://orders.tornholm.example'
const key = 'SIGNED_IN@orders.tornholm.example'
const accepted: Answer<string> = { kind: 'reply', reply: 'R17', stored: false }
const refused: Answer<string> = { kind: 'refused', message: '', warning: false, errors: [], text: '' }
const silent: Answer<string> = { kind: 'failed', status: 0, message: '' }

const signIn = (user: string, answer: Answer<string>) => signInAs(user, server, async () => answer, String)
/** What another page of this device does. */
const elsewhere = (user: string, until?: number, since?: number): void => localStorage.setItem(key, JSON.stringify({ user, until, since }))
const marked = (): string => JSON.parse(localStorage.getItem(key) ?? '{}').user

beforeEach(() => {
  openStartPage()
  leaveSession()
  localStorage.removeItem(key)
})

test('a page sends only for the user who signed in last, under whichever of his names', async () => {
  await signIn('renee', accepted)
  const sends: [string, boolean][] = []
  for (const user of ['R17', 'Renee', 'SINGLE']) {
    elsewhere(user)
    sends.push([user, await holdsSession()])
    expect(ownsSession()).toBe(user !== 'SINGLE')
  }
  expect(sends).toEqual([
    ['R17', true],
    ['Renee', true],
    ['SINGLE', false],
  ])
  localStorage.removeItem(key)
  expect([await holdsSession(), marked()]).toEqual([true, 'R17'])
})

test('while another user signs in, a page waits: a refusal lets it go on', async () => {
  await signIn('R17', accepted)
  elsewhere('SINGLE', Date.now() + 20_000)
  const sends = vi.fn()
  const asked = holdsSession().then(sends)
  await new Promise((resolve) => setTimeout(resolve, 400))
  expect(sends).not.toHaveBeenCalled()
  elsewhere('R17')
  await asked
  expect(sends).toHaveBeenCalledWith(true)
  // A page that has ended in the middle of a sign-in, and a clock that was put back, keep nobody waiting.
  for (const until of [Date.now() - 1, Date.now() + 3_600_000]) {
    elsewhere('SINGLE', until)
    expect(await holdsSession()).toBe(false)
  }
})

test.each([
  ['refused', refused, 'DEMO'],
  ['not answered', silent, 'SINGLE'],
])('a sign-in that is %s leaves the session to %s', async (_, answer, whose) => {
  elsewhere('DEMO')
  await signIn('SINGLE', answer)
  expect(marked()).toBe(whose)
})

test('who has no sign-in of his own lives by the session that is there, and leaves no mark', async () => {
  joinSession(['R17'], server)
  expect([await holdsSession(), localStorage.getItem(key)]).toEqual([true, null])
  elsewhere('DEMO')
  expect(await holdsSession()).toBe(false)
  joinSession(['R17'], server)
  expect([await holdsSession(), ownsSession()]).toEqual([true, false])
  // Their user signs out in the client, and in again while this page still stands open.
  for (const [user, since] of [['DEMO', 2] as const, ['SINGLE'] as const]) {
    elsewhere(user, undefined, since)
    expect(await holdsSession()).toBe(false)
  }
})
