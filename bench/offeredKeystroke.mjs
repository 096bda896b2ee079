/*
 * Measures how much script time one key press costs while the cursor is in the last quantity field
 * of a long list. It opens the list, chooses samples and scrolls until no rows are left to add,
 * then reads the browser's ScriptDuration counter before and after each run. The median of the
 * runs is the result.
 */
import { median } from '../tools/median.mjs'
import { chooseSamples, openTastings } from './offered1000.mjs'

export const name = 'Scripts that run for one keystroke in a quantity among 1,000 rows'
export const unit = 'ms'
export const limit = 2

const digits = 5
const runs = 9

export async function measure(newPage) {
  const page = await openTastings(newPage)
  await chooseSamples(page)
  await page.evaluate(async () => {
    // Down to the last row, so that all are there.
    for (let rest = true; rest; await new Promise(requestAnimationFrame)) {
      rest = document.querySelector('.rows-away')
      rest?.scrollIntoView()
    }
  })
  await page.getByRole('group').getByLabel('Quantity').last().focus()
  const control = await page.context().newCDPSession(page)
  await control.send('Performance.enable')
  const scriptTime = async () => (await control.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'ScriptDuration').value
  const times = []
  while (times.length < runs) {
    const before = await scriptTime()
    await page.keyboard.type('1'.repeat(digits))
    for (let key = 0; key < digits; key++) await page.keyboard.press('Backspace')
    // The counter is in seconds and a run presses ten keys, five digits and five Backspaces that
    // empty the field again. So 0.015 s of script come to 0.015 * 100 = 1.5 ms a key.
    times.push(((await scriptTime()) - before) * (1000 / (2 * digits)))
  }
  return median(times)
}
