/*
 * Times how fast the open list of wines follows its search box. Nine texts are entered inside the
 * page, and each is timed until a frame has been painted. The last one drops a character, so a
 * search that widens is timed too.
 */
import { median } from '../tools/median.mjs'
import { openOrder, openWines } from './lookupOpen.mjs'

export const name = 'From a letter to the values that fit, out of 5,000'
export const unit = 'ms'
export const limit = 150

export async function measure(newPage) {
  const page = await openOrder(newPage)
  await openWines(page)
  const search = page.getByRole('dialog').getByRole('combobox')
  const times = await search.evaluate(async (input) => {
    const times = []
    for (const typed of ['r', 'ri', 'rie', 'ries', 'ries 2', 'ries 20', 'ries 201', 'ries 2019', 'ries 201']) {
      // Work left over from the text before gets a chance to finish here, outside the time.
      await new Promise(requestIdleCallback)
      const start = performance.now()
      input.value = typed
      input.dispatchEvent(new Event('input', { bubbles: true }))
      await new Promise(requestAnimationFrame)
      await new Promise((painted) => setTimeout(painted))
      times.push(performance.now() - start)
    }
    return times
  })
  return median(times)
}
