import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import './BackgroundJobStatus.ts'

const requests = vi.spyOn(globalThis, 'fetch')
/**
 * Counts only since the last mockClear, so the requests made while signing in don't show up here.
 */
const asked = (): number => requests.mock.calls.filter(([address]) => String(address).includes('GET_BACKGROUNDJOB_STATUS')).length
const later = (seconds: number): Promise<unknown> => vi.advanceTimersByTimeAsync(seconds * 1000)

beforeEach(async () => {
  await startAfresh()
  await enter('DEMO')
  requests.mockClear()
  // Animation frames and the IntersectionObserver stay real, as the widget starts its timer only
  // once the browser has reported it in sight.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => void vi.useRealTimers())

test('while a job runs and is in sight the server is asked how far it is; a finished one shows its file', async () => {
  const end = new AbortController()
  const data = [
    { jobId: '2041', jobTitle: 'Prices', percentage: 7.6 },
    { jobId: '2038', jobTitle: 'Customers', percentage: 100, errorRec: 3 },
  ]
  const list = Object.assign(document.createElement('background-job-status'), { dashboardData: { data }, until: end.signal })
  document.body.replaceChildren(list)
  await vi.waitFor(() => expect(list.textContent).toContain('08%'))
  expect(list.textContent).toContain('3 records with errors')
  // Two frames give the observer time to report. Without them the timer might not run yet when the
  // clock is moved on.
  await new Promise(requestAnimationFrame)
  await new Promise(requestAnimationFrame)
  // 9 seconds fall short of the pause of 10, so nothing is asked; the one second further down
  // completes it.
  await later(9)
  expect(asked()).toBe(0)
  // The finished job comes first here, so the running one gets its 38 only if the answer is
  // searched by jobId and not by place.
  const states = ['2038', '2041'].map((jobId, place) => ({ jobId, percentage: place ? 38 : 100 }))
  await letFail([
    { what: 'text', path: 'UploadStatusServlet', message: JSON.stringify(states) },
    { what: 'text', path: 'UploadTemplateServlet', message: 'Line 52: no country.\nLine 53: "Session Expired" is no state.' },
  ])
  await later(1)
  expect(asked()).toBe(1)
  await vi.waitFor(() => expect(list.textContent).toContain('38%'))
  // Taking the list out clears its timer: 60 seconds would otherwise hold several more questions.
  list.remove()
  await later(60)
  expect(asked()).toBe(1)
  document.body.append(list)
  await page.getByText('Customers : 2038').click()
  await expect.element(page.getByText('Line 52: no country.')).toBeVisible()
  end.abort()
})

test('a job that comes alone needs no list around it', async () => {
  const data = { jobId: '1', jobTitle: 'Prices', percentage: 40 }
  document.body.replaceChildren(Object.assign(document.createElement('background-job-status'), { dashboardData: { data } }))
  await expect.element(page.getByText('Uploading Prices : 1')).toBeVisible()
  document.body.replaceChildren()
})
