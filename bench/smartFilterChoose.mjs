/*
 * Times a tap on each option of the Status filter but the first, until the rows have been redrawn,
 * and returns the median.
 */
import { median } from '../tools/median.mjs'
import { openOrders, timeTap } from './smartFilterOpen.mjs'

export const name = 'From a tap on one of them to the rows that fit'
export const unit = 'ms'
export const limit = 150

export async function measure(newPage) {
  const page = await openOrders(() => newPage(1))
  await page.getByTitle('Smart Filter').tap()
  const options = page.locator('[name="column Status"]')
  await options.first().waitFor({ state: 'attached' })
  // With five options, places 2 to 5 are tapped, which gives four times.
  const count = await options.count()
  const times = []
  // The first one takes all of them.
  for (let place = 2; place <= count; place++) times.push(await timeTap(page, `.chip:nth-of-type(${place}) [name="column Status"]`))
  return median(times)
}
