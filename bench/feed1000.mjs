import { median } from '../tools/median.mjs'

export const name = 'From a file of 1,000 rows to rows on the screen'
export const unit = 'ms'
export const limit = 500

export const measure = (newPage) => openFeed(newPage, 1000)

const runs = 7

/** The median of several openings; the first, which also fetches the style sheet, doesn't count. */
export async function openFeed(newPage, count) {
  const page = await newPage()
  await page.addInitScript(noteArrival, 'HDR_DATA')
  await signIn(page)
  await bringAll(page, count)
  await openOnce(page)
  const times = []
  while (times.length < runs) times.push(await openOnce(page))
  return median(times)
}

/** As after a search, which brings all matches at once. */
export async function bringAll(page, count) {
  await page.route(/XML_DATA_HDR_LIST/, (route) =>
    route.continue({
      url: route
        .request()
        .url()
        .replace(/UPTO_ROW_NUM=\d+/, `UPTO_ROW_NUM=${count}`),
    }),
  )
}

/** As somebody who has one application and one site. */
export async function signIn(page) {
  await page.goto('/')
  await page.getByLabel('User Id').fill('SINGLE')
  await page.getByRole('textbox', { name: 'Password' }).fill('demo')
  await page.getByRole('button', { name: 'Login' }).tap()
  await page.getByRole('alertdialog').getByRole('button').last().tap()
  await page.getByRole('button', { name: 'Login' }).waitFor({ state: 'detached' })
}

/** The moment at which the client has the text of the file whose address has this part: how long that takes is the network's doing. */
export function noteArrival(part) {
  const { text } = Response.prototype
  Response.prototype.text = async function () {
    const file = await text.call(this)
    if (this.url.includes(part)) globalThis.fileArrived = performance.now()
    return file
  }
}

async function openOnce(page) {
  await page.evaluate(() => {
    globalThis.fileArrived = undefined
    openTransactionsClient('sales_order')
  })
  const time = await page.waitForFunction(() => document.querySelector('.row[feeddatajson]') && performance.now() - globalThis.fileArrived)
  await page.getByRole('button', { name: 'Back' }).tap()
  await page.locator('.row[feeddatajson]').first().waitFor({ state: 'detached' })
  return time.jsonValue()
}
