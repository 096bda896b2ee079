/*
 * Measures script time, not elapsed time, for keys typed into the first of 1,000 fields. The form
 * is scrolled until no part of it is away, and then Chromium's ScriptDuration is read before and
 * after every ten keys.
 */
import { median } from '../tools/median.mjs'
import { openForm, openOrders } from './form100.mjs'

export const name = 'Scripts that run for one keystroke in a form of 1,000 fields'
export const unit = 'ms'
export const limit = 2

const keys = 10
const runs = 9

export async function measure(newPage) {
  const page = await openOrders(newPage, 1000)
  await openForm(page)
  await page.evaluate(async () => {
    // Down to the last field, so that all are there.
    for (let rest = true; rest; await new Promise(requestAnimationFrame)) {
      rest = document.querySelector('.fields-away')
      rest?.scrollIntoView()
    }
  })
  await page.getByLabel('The field0', { exact: true }).focus()
  const control = await page.context().newCDPSession(page)
  await control.send('Performance.enable')
  const scriptTime = async () => (await control.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'ScriptDuration').value
  const times = []
  while (times.length < runs) {
    const before = await scriptTime()
    await page.keyboard.type('a'.repeat(keys))
    // The metric is in seconds: 0.015 s for ten keys is 0.015 * 100 = 1.5 ms for one.
    times.push(((await scriptTime()) - before) * (1000 / keys))
  }
  return median(times)
}
