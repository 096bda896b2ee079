import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { type Fault, letFail } from '../../../standin/server/instructions.ts'
import { workInEachTest } from '../../../tools/openEditor.ts'
import { open } from './ZynSurveyTracking.ts'

workInEachTest()

const list = { action: 'GET_SUMMARY' }
const object = { name: 'survey_tracking', type: 'S', title: 'What was agreed', id: '' }
test.each<[string, Fault]>([
  ['the list can not be asked for again', { ...list, what: 'status 500', after: 1 }],
  ['an older list comes after the one that has it as done', { ...list, what: 'late', ms: 1500 }],
])('what the server has taken stays ticked off, also where %s', async (_, fault) => {
  // A first visit shows that the entry starts out open; otherwise the tick at the end would prove
  // nothing.
  const before = open(undefined, { object })
  before.enter()
  const flip = page.getByRole('switch', { name: 'Visit two' })
  await expect.element(flip).not.toBeChecked()
  before.leave()

  await letFail(fault)
  const agreed = open(undefined, { object })
  agreed.enter()
  await flip.click({ force: true })
  // These 2000 ms outlast the 1500 ms of the late list, so the switch is looked at after that list
  // could have reset it.
  await new Promise((done) => setTimeout(done, 2000))
  await expect.element(flip).toBeChecked()
  agreed.leave()
})

test.each<[Fault, string]>([
  [{ ...list, what: 'error', message: 'No more of this today.' }, 'No more of this today.'],
  [{ ...list, what: 'status 500' }, 'The connection to the server failed.'],
])('an old list stays, and says why there is no new one: %o', async (fault, says) => {
  // This visit succeeds and leaves a kept list behind, from which the row is drawn when the next
  // visit meets the fault.
  const before = open(undefined, { object })
  before.enter()
  const row = page.getByText('Visit two')
  await expect.element(row).toBeVisible()
  before.leave()
  await letFail(fault)
  const agreed = open(undefined, { object })
  agreed.enter()
  await expect.element(page.getByRole('alert')).toHaveTextContent(says)
  await expect.element(row).toBeVisible()
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  agreed.leave()
})

test('what the server has warned of is ticked off once its user has confirmed it', async () => {
  const sent = vi.spyOn(globalThis, 'fetch')
  const agreed = open(undefined, { object })
  agreed.enter()
  await letFail({ what: 'warning', action: 'SUBMIT_TRACK_STATUS', message: 'The period is over.' })
  const flip = page.getByRole('switch', { name: 'Visit two' })
  await flip.click({ force: true })
  await page.getByRole('alertdialog').getByRole('button', { name: 'Continue' }).click()
  // The s flag lets the dot match line breaks, as title and "Done" stand in different elements of
  // the row.
  await expect.element(page.getByText(/Visit two.*Done/s)).toBeVisible()
  const asked = sent.mock.calls.map(([address]) => new URL(String(address), location.href).searchParams)
  sent.mockRestore()
  const changes = asked.filter((one) => one.get('ACTION') === 'SUBMIT_TRACK_STATUS')
  // A missing parameter reads as null: the first request was not forced, the second was, and there
  // was no third.
  expect(changes.map((one) => one.get('forcedSave'))).toEqual([null, 'true'])
  agreed.leave()
})
