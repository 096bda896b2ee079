import { median } from '../tools/median.mjs'
import { openForm, openOrders } from './form100.mjs'

export const name = 'Elements that are styled on the way to a form of 100 fields'
export const unit = 'elements'
export const limit = 700

const runs = 5

/** Chromium notes with each pass how many there were. However slow the machine is: what is styled twice shows here. */
export async function measure(newPage) {
  const page = await openOrders(newPage, 100, [])
  await openForm(page)
  const browser = page.context().browser()
  const counts = []
  while (counts.length < runs) {
    await page.getByRole('button', { name: 'Back' }).tap()
    await browser.startTracing(page, { categories: ['devtools.timeline'] })
    await openForm(page)
    const { traceEvents } = JSON.parse(await browser.stopTracing())
    const passes = traceEvents.filter(({ name }) => name === 'UpdateLayoutTree')
    counts.push(passes.reduce((sum, { args }) => sum + (args.elementCount ?? 0), 0))
  }
  return median(counts)
}
