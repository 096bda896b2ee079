import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'

export const name = 'From the tap to a list of 5,000 values to choose from'
export const unit = 'ms'
export const limit = 300

const runs = 7

export async function measure(newPage) {
  const page = await openOrder(newPage)
  const times = []
  // The first time also loads the list and the code that shows it.
  while (times.length <= runs) {
    times.push(await openWines(page))
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).tap()
  }
  return median(times.slice(1))
}

/** A new order of a customer whose price list has 5,220 wines. */
export async function openOrder(newPage) {
  const page = await newPage()
  await signIn(page)
  await page.evaluate(() => openTransactionsClient('sales_order'))
  await page.getByRole('button', { name: 'New order' }).tap()
  await page.getByLabel('Customer', { exact: true }).fill('C1008')
  await page.getByLabel('Customer', { exact: true }).blur()
  await page.getByLabel('Name', { exact: true }).and(page.locator('[value], :not(:placeholder-shown)')).waitFor()
  await page.getByText('Service', { exact: true }).tap()
  return page
}

export const openWines = (page) =>
  timeToRows(
    page
      .locator('.field', { has: page.getByLabel('Bottle to taste', { exact: true }) })
      .getByRole('button', { name: 'Choose from the list' }),
  )

/** From the tap on the button of a lookup until its first rows are painted. */
export const timeToRows = (button) =>
  button.evaluate(async (button) => {
    await new Promise(requestIdleCallback)
    const start = performance.now()
    button.click()
    while (!document.querySelector('.lookup [role=option]')) await new Promise(requestAnimationFrame)
    // Runs once the frame has been painted.
    await new Promise((painted) => setTimeout(painted))
    return performance.now() - start
  })
