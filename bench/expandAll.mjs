/*
 * Times a report's expansion from the click until the next frame is painted, on the page
 * /hostplugin/ and without a sign-in. Rows that come in later frames would not be in the time.
 */
import { median } from '../tools/median.mjs'

export const name = 'From the tap on "Expand All" to a painted report of 5,000 rows'
export const unit = 'ms'
export const limit = 300

const runs = 7

export async function measure(newPage) {
  const page = await newPage()
  await page.goto('/hostplugin/')
  const report = page.locator('pv-component')
  await report.locator('tbody tr').first().waitFor()
  await report.scrollIntoViewIfNeeded()
  const times = []
  while (times.length < runs) {
    times.push(await page.locator('#pv-tab-expand-all').evaluate(press))
    // The time of this press is dropped: it brings the report back to its collapsed state,
    // painted, for the next run.
    await page.locator('#pv-tab-collapse-all').evaluate(press)
  }
  return median(times)
}

/** The frame after the next one begins once that has been painted. */
const press = (button) =>
  new Promise((done) => {
    const start = performance.now()
    button.click()
    requestAnimationFrame(() => setTimeout(() => done(performance.now() - start)))
  })
