import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { notificationStore } from './notificationStore.ts'
import { open } from './ZynNotification.ts'

const object = { name: 'notifications', type: 'N', title: 'Notifications', id: '' }
const show = (): void => open(undefined, { object }).enter()
const clearButtons = page.getByRole('button', { name: 'Clear:' })

beforeEach(async () => {
  localStorage.clear()
  openStartPage()
  await startAfresh()
  await enter('DEMO')
})

test('what was told before stays among what is new, until it is cleared', async () => {
  const old = { msg_id: 'M0', message: 'Gate 2 <b>is</b> open', fromcode: '', user_name: '', msg_txt: '' }
  await notificationStore.merge(object.name, [old, { ...old, msg_id: 'M1', message: 'an older text' }])
  const asked = vi.spyOn(window, 'fetch')
  show()
  await expect.poll(() => clearButtons.elements().length).toBe(4)
  await expect.element(page.getByText('Gate 2 <b>is</b> open')).toBeVisible()
  expect(page.getByText('an older text').query()).toBeNull()

  await letFail({ what: 'error', action: 'UPDATE_NOTIFICATION_LOG_STATUS', message: 'Not now' })
  await clearButtons.first().click()
  await page.getByRole('alertdialog', { name: 'Not now' }).or(page.getByText('Not now')).first().click()
  await page.getByRole('alertdialog').getByRole('button').click()
  expect(clearButtons.elements()).toHaveLength(4)
  await clearButtons.first().click()
  await expect.poll(() => clearButtons.elements().length).toBe(3)

  // The server writes a list, and is slow to send it, while its user clears all that stands there.
  await letFail({ what: 'late', action: 'GET_NOTIFICATION_LOG', ms: 1000 })
  const late = notificationStore.renew(object.name)
  await vi.waitUntil(() => asked.mock.calls.filter(([url]) => String(url).includes('GET_NOTIFICATION_LOG')).length > 1)
  await page.getByRole('button', { name: 'Clear All' }).click()
  await expect.element(page.getByText('No notification')).toBeVisible()
  await late
  expect(await notificationStore.read(object.name)).toEqual([])
})

test('what the server tells once is there, also for whoever has left the page before it came', async () => {
  await letFail([
    { what: 'late', action: 'GET_NOTIFICATION_LOG', ms: 300 },
    { what: 'text', action: 'GET_NOTIFICATION_LOG', message: '<Root></Root>', after: 1 },
  ])
  const asked = vi.spyOn(window, 'fetch')
  const left = open(undefined, { object })
  left.enter()
  await vi.waitUntil(() => asked.mock.calls.some(([url]) => String(url).includes('GET_NOTIFICATION_LOG')))
  asked.mockRestore()
  left.leave()
  show()
  await expect.poll(() => clearButtons.elements().length).toBe(3)
})

test('they are there without a network, and an error takes none of them away', async () => {
  show()
  await expect.poll(() => clearButtons.elements().length).toBe(3)
  await letFail({ what: 'error', action: 'GET_NOTIFICATION_LOG', message: 'Closed for the night' })
  show()
  await expect.element(page.getByRole('alert').getByText('Closed for the night')).toBeVisible()
  expect(clearButtons.elements()).toHaveLength(3)
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  show()
  await expect.poll(() => clearButtons.elements().length).toBe(3)
})
