/*
 * Times how long a warehouse map takes to be drawn after its form field has been given a value.
 * The form is opened once, and each run sets a new value in the same field.
 */
import { median } from '../tools/median.mjs'
import { openForm, openOrders } from './form100.mjs'

export const name = 'From its value to a warehouse of 40 by 20 places with 50 stops'
export const unit = 'ms'
export const limit = 600

const runs = 7

export async function measure(newPage) {
  const page = await openOrders(newPage, 1, [['[WHMap]', '']])
  await openForm(page)
  const times = []
  while (times.length < runs) times.push(await page.evaluate(drawWarehouse, times.length))
  return median(times)
}

async function drawWarehouse(run) {
  // The run number shifts the places, so the value differs each time: stop 1 lies at column 7, row
  // 11 in run 0, and at 8, 12 in run 1.
  const place = (stop) => [(stop * 7 + run) % 20, (stop * 11 + run) % 40]
  const stops = Array.from({ length: 50 }, (_, stop) => ({
    LOC_ID: place(stop + 1).join(),
    FLOW_PATH: [place(stop), place(stop + 1)],
    TOOLTIP_DATA: `<strong>Item ${stop}</strong> ${stop} cases`,
  }))
  const value = JSON.stringify({ ROWS: 40, COLS: 20, LOCATION_INFO: stops })
  const start = performance.now()
  setFldData('Detail1.1.field0', value)
  await new Promise(requestAnimationFrame)
  await new Promise((painted) => setTimeout(painted))
  // A map that is only partly drawn must fail here rather than count as a fast one.
  if (document.querySelectorAll('.whMap .turn').length < 100) throw new Error('The way is missing.')
  return performance.now() - start
}
