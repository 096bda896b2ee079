/*
 * Times how long the calendar takes to paint a month once its data has arrived. The script from
 * noteArrival stores the moment of arrival in the page, writeMonth answers for whichever month is
 * asked, and measure goes on with the calendar's next button, eight months in a row.
 */
import { median } from '../tools/median.mjs'
import { noteArrival, signIn } from './feed1000.mjs'

export const name = 'From the reply to the painted month of a calendar with 1,000 entries'
export const unit = 'ms'
export const limit = 300

const runs = 7

export async function measure(newPage) {
  const page = await newPage()
  await page.addInitScript(noteArrival, 'ACTION=GET_DATA')
  await signIn(page)
  await page.route(/ACTION=GET_DATA/, (route) => route.fulfill({ body: writeMonth(new URL(route.request().url()).searchParams) }))
  await page.evaluate(() => openTransactionsClient('my_plan'))
  const times = []
  for (let run = 0; run <= runs; run++) {
    const time = await page.waitForFunction(() => {
      const isPainted =
        globalThis.fileArrived && !document.querySelector('.month .skeleton') && document.querySelector('.month .calendarEntry')
      return isPainted && performance.now() - globalThis.fileArrived
    })
    times.push(await time.jsonValue())
    // Both in one step: with the old moment still set, the entries of the old month would pass for
    // those of the new one.
    await page.evaluate(() => {
      globalThis.fileArrived = undefined
      document.querySelector('.nextCalButtonIcon').click()
    })
  }
  // The first one also makes the page.
  return median(times.slice(1))
}

const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

function writeMonth(asked) {
  const [year, month] = [asked.get('year'), months[Number(asked.get('month')) - 1]]
  const entries = Array.from({ length: 1000 }, (_, number) => {
    // Number 30 falls on day 30 % 28 + 1 = 3, at 7 + 30 % 11 = 15 o'clock. Days stop at 28, so
    // they exist in February too.
    const day = `${String((number % 28) + 1).padStart(2, '0')}-${month}-${year}`
    const hour = String(7 + (number % 11)).padStart(2, '0')
    const times = `START="${day} ${hour}:00:00" END="${day} ${hour}:45:00"`
    return `<ENTRY KEY="A-${number}~appointment~SEP~" PK="A-${number}:" TITLE="Visit number ${number}" ${times} COLOR="GREEN" EDITABLE="Y" READONLY="N"/>`
  })
  return `<CALENDAR FROM="01-${month}-${year}" TO="28-${month}-${year}">${entries.join('')}</CALENDAR>`
}
