import { median } from '../tools/median.mjs'
import { bringAll, signIn } from './feed1000.mjs'

export const name = 'From a tap on "Smart Filter" to its options, over 10,000 rows at full speed'
export const unit = 'ms'
export const limit = 400

const runs = 7

export async function measure(newPage) {
  const page = await openOrders(() => newPage(1))
  const times = []
  // The first time the layout of the form is fetched, too.
  while (times.length <= runs) {
    times.push(await timeTap(page, '[title="Smart Filter"]'))
    await page.getByRole('button', { name: 'Done' }).tap()
  }
  return median(times.slice(1))
}

export async function openOrders(newPage) {
  const page = await newPage()
  await signIn(page)
  await bringAll(page, 10_000)
  await page.evaluate(() => openTransactionsClient('sales_order'))
  await page.locator('.row[feeddatajson]').first().waitFor()
  return page
}

/** From a tap to the moment at which all that it changes has been drawn. */
export const timeTap = (page, selector) =>
  page.evaluate(async (selector) => {
    await new Promise(requestIdleCallback)
    const element = document.querySelector(selector)
    const start = performance.now()
    element.click()
    // What follows at once, follows before the next frame.
    await new Promise(requestAnimationFrame)
    await new Promise((painted) => setTimeout(painted))
    return performance.now() - start
  }, selector)
