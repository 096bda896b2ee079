/*
 * Times the dashboard from the tap until four figures and two charts are there. A first opening,
 * which isn't counted, comes before five rounds of reload and openOnce on the same page, so that
 * the client has had the chance to keep the components.
 */
import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'

export const name = 'From the tap on "Dashboard" to six components, two of them charts, as they were kept'
export const unit = 'ms'
export const limit = 600

const runs = 5

/** The page is made anew each time: one that has been opened before is there at once. */
export async function measure(newPage) {
  const page = await newPage()
  await signIn(page)
  await openOnce(page)
  const times = []
  while (times.length < runs) {
    await page.reload()
    times.push(await openOnce(page))
  }
  return median(times)
}

async function openOnce(page) {
  const section = page.getByText('Dashboard', { exact: true })
  await section.waitFor()
  // Otherwise the download of the client's files could fall into the measured time.
  await page.waitForFunction(() => performance.getEntriesByName('client fetched').length)
  await page.evaluate(() => {
    // The clock starts in the page as the finger lifts, so the checks Playwright makes before a
    // tap don't count.
    addEventListener('pointerup', () => (globalThis.tappedAt = performance.now()), { capture: true, once: true })
  })
  await section.tap()
  const time = await page.waitForFunction(() => {
    const isWhole =
      document.querySelectorAll('.card.half .figure').length === 4 && document.querySelectorAll('.chart canvas, .chart svg').length === 2
    return isWhole && performance.now() - globalThis.tappedAt
  })
  return time.jsonValue()
}
