import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { phone } from '../../../standin/phone/phone.ts'
import { arrivals, letFail } from '../../../standin/server/instructions.ts'
import { workInEachTest } from '../../../tools/openEditor.ts'
import { waitingVisit } from '../../../tools/waitingVisit.ts'
import { writeAnswers } from '../../../wire/surveys/answers.ts'
import { submitSurvey, surveyWith } from '../../../wire/surveys/surveys.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { send, store } from '../../offline/queue/queue.ts'
import { ZynSync } from '../../offline/sending/ZynSync.ts'
import { openSurveyPage } from './openSurveyPage.ts'
import type { SurveyPage } from './SurveyPage.ts'
import { forgetSurvey } from './storedSurvey.ts'
import { open as openList } from './ZynSurvey.ts'
import '../../../start/replays.ts'

workInEachTest()
const survey = surveyWith({ survey_id: 'NEW-27', survey_templ_sh_descr: 'First weeks' })
beforeEach(async () => {
  await forgetSurvey(survey)
  // One test below tells from the resource entries whether a submit request has left. An entry
  // from an earlier test would make its network seem gone from the start.
  performance.clearResourceTimings()
  session.connectionMode = 'AUTO'
  await offlineStore.change(() => [])
  // Vitest runs the function returned here after the test, so the forced connection mode doesn't
  // outlast it.
  return () => delete session.connectionMode
})

const firstBox = page.getByRole('checkbox').first()
/**
 * The default date is empty and so has no time in it: the kept page then counts as outdated, and
 * with a network the server is asked again.
 */
async function open(last_status_date = ''): Promise<SurveyPage> {
  const object = { name: 'emp_survey', type: 'S', title: 'Surveys', id: '' }
  const opened = await openSurveyPage(undefined, object, { survey: { ...survey, last_status_date } })
  opened!.enter()
  return opened!
}
async function answer(): Promise<void> {
  await firstBox.click({ force: true })
  await page.getByRole('button', { name: 'Save' }).click()
}

test('where the network is poor the answers wait on the phone, like those of a tunnel', async () => {
  const opened = await open()
  // Set only after the page has been loaded, so it is the saving that meets the poor network, not
  // the opening.
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'POOR'
  await answer()
  await expect.poll(() => offlineStore.queue.map(({ objectType, key }) => [objectType, key])).toEqual([['S', 'NEW-27']])
  expect((await arrivals()).bookings).toEqual([])
  opened.leave()
})

test('where the network goes while the answers are on their way, they wait on the phone, too', async () => {
  const opened = await open()
  await letFail({ what: 'lost answer', action: 'SUBMIT' })
  const hasLeft = (): boolean => performance.getEntriesByType('resource').some(({ name }) => name.includes('ACTION=SUBMIT'))
  // The phone counts as online until the submit request shows up among the resources. Saving
  // therefore starts by sending, and only the check after the failure finds the network gone and
  // puts the answers into the queue.
  const network = vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => !hasLeft())
  await answer()
  await expect.poll(() => offlineStore.queue.map(({ key }) => key)).toEqual(['NEW-27'])
  expect(page.getByRole('alertdialog').query()).toBeNull()
  network.mockRestore()
  opened.leave()
})

test('answers that another page has sent in vain never arrive after newer ones', async () => {
  const opened = await open()
  const { finish, ...about } = waitingVisit('DEMO', { objectType: 'S', key: 'NEW-27', survey })
  const older = { ...about, finish: { ...finish, object: 'emp_survey', details: '<DocumentRoot/>' } }
  // Queued after the page was opened, so Save can know of it only by refreshing the queue first.
  // Finding answers to the same survey there, it sends the new ones through the queue instead of
  // directly.
  await offlineStore.change((queue) => send(store(queue, older), 'emp_surveyDEMO5'))
  await answer()
  await expect.element(page.getByRole('alertdialog')).toHaveTextContent('Data saved successfully.')
  await page.getByRole('alertdialog').getByRole('button').click()
  await ZynSync.sync()
  // A single booking shows that the older answers were replaced: had they still been waiting, this
  // sync would have sent them as a second one, after the newer.
  expect([offlineStore.queue, (await arrivals()).bookings.length]).toEqual([[], 1])
  opened.leave()
})

test('answers that wait for another site stand in the survey here, too, for newer ones take their place', async () => {
  const owner = { user: 'DEMO', server: '', application: '', site: 'CPH01' }
  const { finish, ...about } = waitingVisit('DEMO', { objectType: 'S', key: 'NEW-27', survey, owner })
  // What waits in the queue is shown in preference to an unsent result on the phone. The constant
  // with the answers stands further down, which works because tests run only after the whole
  // module has been evaluated.
  await offlineStore.change((queue) => store(queue, { ...about, finish: { ...finish, object: 'emp_survey', details: answers } }))
  const opened = await open()
  await expect.element(firstBox).toBeChecked()
  opened.leave()
})

test('answers that were given up after a lost reply are shown as the server has them', async () => {
  const opened = await open()
  // The network stays up here, so the failed save isn't moved to the queue; the answers remain on
  // the phone as an unsent result.
  await letFail({ what: 'lost answer', action: 'SUBMIT' })
  await answer()
  await page.getByRole('alertdialog').getByRole('button').click()
  // Giving up while an unsent result is kept makes the phone forget the survey, so the tick seen
  // afterwards can only come from the server.
  await opened.abort()
  opened.leave()
  const again = await open()
  await expect.element(firstBox).toBeChecked()
  again.leave()
})

test('answers that never left say so in the list, and are there again until another device has sent newer ones', async () => {
  // The second box is ticked only on this phone, the first only from elsewhere, so the boxes tell
  // whose answers a page shows.
  const secondBox = page.getByRole('checkbox').nth(1)
  const answerInVain = async (date: string): Promise<void> => {
    const opened = await open(date)
    await letFail({ what: 'status 500', action: 'SUBMIT' })
    await secondBox.click({ force: true })
    await page.getByRole('button', { name: 'Save' }).click()
    await page.getByRole('alertdialog').getByRole('button').click()
    opened.leave() // the app is killed
  }
  await answerInVain('')
  const list = (await openList(undefined, { object: { name: 'emp_survey', type: 'S', title: 'Surveys', id: '' } }))!
  list.enter()
  await expect.element(page.getByText('Answered, but never sent')).toBeVisible()
  list.leave()
  const same = await open('')
  await expect.element(secondBox).toBeChecked()
  same.leave()
  await answerElsewhere()
  const newer = await open('05-Jan-2027 09:00:00')
  await expect.element(firstBox).toBeChecked()
  await expect.element(secondBox).not.toBeChecked()
  newer.leave()
})

test('a list that was left open knows of answers from another device; without an answer the kept survey opens', async () => {
  const list = (await openList(undefined, { object: { name: 'emp_survey', type: 'S', title: 'Surveys', id: '' } }))!
  list.enter()
  const row = page.getByText('Опрос для новых')
  const back = async (): Promise<void> => {
    await page.getByRole('button', { name: 'Back' }).click()
    // A trial click waits until the row could be clicked but doesn't click it, so the list is
    // known to be back in front.
    await row.click({ trial: true })
  }
  await row.click()
  await expect.element(firstBox).not.toBeChecked()
  await back()
  await new Promise((done) => setTimeout(done, 500))
  await answerElsewhere()
  await row.click()
  await expect.element(firstBox).toBeChecked()
  await back()
  // The list can't be fetched now, yet the tap must still open the survey; the tick comes from the
  // page kept at the previous opening.
  await letFail({ what: 'no answer', action: 'SURVEY_LIST', times: 2 })
  await row.click()
  await expect.element(firstBox, { timeout: 5000 }).toBeChecked()
  list.leave()
})

const answers = writeAnswers({ contexts: [], rows: [{ form: 2, domID: '1', fields: [['seen', 'Заказы']] }] }, 'emp_survey')
async function answerElsewhere(): Promise<void> {
  const { empCode: employee, userID: user } = session.user
  // Goes straight to the server, past page and queue, so this phone keeps nothing of it, just as
  // if another device had sent it.
  await ask(submitSurvey, { object: 'emp_survey', employee, user, survey, xml: answers })
}

// Neither date has a time in it, so neither can stand for one particular answer, and the kept page
// is marked outdated at each opening.
test.each(['04-Jan-2027', ''])(
  'what was answered on another device since stands in the survey, unless there is no network; its date: "%s"',
  async (date) => {
    ;(await open(date)).leave()
    await answerElsewhere()
    // The first opening has left an unanswered page on the phone. With a poor network even an
    // outdated page is shown, hence no tick yet; once the network is good the server's page
    // replaces it.
    phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'POOR'
    const kept = await open(date)
    await expect.element(firstBox).not.toBeChecked()
    kept.leave()
    phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
    const again = await open(date)
    await expect.element(firstBox).toBeChecked()
    again.leave()
  },
)
