/*
 * Hands over what a tapped notification brings and checks what is opened or shown, and when. Paths
 * wait in the session and a message waits in the module, until a user is known and requests are no
 * longer held. The tests run in order: the user set in the first is still signed in for the
 * others.
 */
import { expect, test, vi } from 'vitest'
import { patience } from '../../bridges/phone/bridge.ts'
import { heldRequests } from '../../client/core/requests/heldRequests.ts'
import { addScreens } from '../../client/core/screens.ts'
import { session } from '../../client/core/session.ts'
import { phone } from '../../standin/phone/phone.ts'
import { getAppResumeRedirect, pushNotificationRedirect, resumePendingRedirect } from './redirects.ts'

const opened: unknown[] = []
const open = (_: unknown, what: unknown): never => {
  opened.push(what)
  return { enter() {} } as never
}
addScreens({ home: async () => ({ open }), assistant: async () => ({ open }) })

test('what a notification brings waits for the sign-in: a page is opened, a message shown, each once', async () => {
  await pushNotificationRedirect('EXP.orders/open')
  // Path and message are kept in different places, so this one does not displace the path before
  // it.
  await pushNotificationRedirect('{"title":"Price list","message":"New <prices>"}')
  session.user.userID = 'DEMO'
  heldRequests.hold() // he chooses his application
  await resumePendingRedirect()
  expect([opened, document.querySelector('[role=alertdialog]')]).toEqual([[], null])

  heldRequests.release()
  await resumePendingRedirect()
  // Each call deals with one waiting thing, the path first. This one shows the message and ends
  // only after the click, so it can't be awaited here.
  void resumePendingRedirect()
  await expect.poll(() => document.body.textContent).toContain('New <prices>')
  document.querySelector('button')!.click()
  await resumePendingRedirect()
  expect(opened).toEqual([{ redirect: 'EXP.orders/open' }])
  expect(document.querySelector('[role="alertdialog"]')).toBeNull()
})

test('a notification leads to the assistant with what it has asked and answered, and by its bare path without', async () => {
  opened.length = 0
  const response = { Response: { identity: '7', response: 'Three orders' } }
  await pushNotificationRedirect(JSON.stringify({ redirect: 'ASK.', request: 'Which orders wait?', response }))
  await pushNotificationRedirect('ASK.')
  // Each redirect opens home with {} and then the assistant. The bare path must clear the earlier
  // question, or its last {} would still hold the request.
  expect(opened).toEqual([{}, { request: 'Which orders wait?', response: JSON.stringify(response) }, {}, {}])
})

test('a phone that says nothing as long as there is no notification is asked again when one is tapped', async () => {
  opened.length = 0
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // This answer never comes. Moving the clock on by the bridge's patience ends the wait, and the
  // failure is logged rather than thrown, so a later call can ask again.
  phone.answers['LoginRedirect.appResumeRedirect'] = () => new Promise(() => {})
  const asked = getAppResumeRedirect()
  await vi.advanceTimersByTimeAsync(patience)
  await asked
  vi.useRealTimers()
  phone.answers['LoginRedirect.appResumeRedirect'] = 'EXP.orders/open'
  await getAppResumeRedirect()
  expect(opened).toEqual([{ redirect: 'EXP.orders/open' }])
})
