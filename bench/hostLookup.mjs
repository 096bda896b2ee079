/*
 * Times the lookup of a component on the page /hostplugin/ with timeToRows. The dialog is closed
 * after each of the eight openings, because options still on the page would end the next timing at
 * once.
 */
import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'
import { timeToRows } from './lookupOpen.mjs'

export const name = 'From the tap to a component’s list of 5,000 values to choose from'
export const unit = 'ms'
export const limit = 300

const runs = 7

export async function measure(newPage) {
  const page = await newPage()
  await signIn(page)
  await page.goto('/hostplugin/')
  const times = []
  // The first time also loads the code that cleans markup.
  while (times.length <= runs) {
    times.push(await timeToRows(page.getByRole('button', { name: 'Several wines' })))
    await page.getByRole('dialog').getByRole('button', { name: 'Close' }).tap()
  }
  return median(times.slice(1))
}
