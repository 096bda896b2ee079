/*
 * Times the attachment strip of an order with 200 documents. givePhotos changes the network
 * traffic before the list of orders opens, select marks the first order, and openOnce then opens
 * and closes the strip for each run. The timing itself is done by open, inside the page.
 */
import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'

export const name = 'From the tap on "Attachments" to the strip of 200 documents'
export const unit = 'ms'
export const limit = 320

const runs = 7
const count = 200

/** The first opening, which also loads the plugin, doesn't count. */
export async function measure(newPage) {
  const page = await newPage()
  await signIn(page)
  await givePhotos(page)
  await page.evaluate(() => openTransactionsClient('sales_order'))
  await select(page)
  await openOnce(page)
  const times = []
  while (times.length < runs) times.push(await openOnce(page))
  return median(times)
}

/** As if the first order of the list had so many photos. */
async function givePhotos(page) {
  const photos = Array.from(
    { length: count },
    (_, number) => `<ID Document_Id="PALLET${number}"><Name>Pallet ${number}.jpg</Name><Type>jpg</Type><DeleteFlag>N</DeleteFlag></ID>`,
  )
  await page.route(/DOCUMENT_GET_DATA/, (route) =>
    route.fulfill({ contentType: 'text/xml', body: `<Document>${photos.join('')}</Document>` }),
  )
  // A request for PALLET17 goes on to the server as one for PALLET, so all 200 names lead to the
  // same document.
  await page.route(/PALLET\d+/, (route) =>
    route.continue({
      url: route
        .request()
        .url()
        .replace(/PALLET\d+/, 'PALLET'),
    }),
  )
}

async function select(page) {
  await page.locator('.row[feeddatajson]').first().hover()
  // Holds the button down until the row is selected; a short tap would open the order instead.
  await page.mouse.down()
  await page.locator('.row[aria-selected="true"]').waitFor()
  await page.mouse.up()
}

async function openOnce(page) {
  await page.getByRole('button', { name: 'More actions' }).tap()
  // count goes in as an argument: open runs in the page, where the constants of this module don't
  // exist.
  const time = await page.getByRole('button', { name: 'Attachments' }).evaluate(open, count)
  await page.keyboard.press('Escape')
  // Thumbnails still there from this run could end the next one at its first look.
  await page.locator('.attachPopupWindow').waitFor({ state: 'detached' })
  return time
}

/** The frame in which the strip is painted comes after the one in which it is found. */
const open = (button, count) =>
  new Promise((done) => {
    const start = performance.now()
    button.click()
    const look = () => {
      const isThere = document.querySelectorAll('.thumbnailView:not([aria-busy]) .document').length >= count
      requestAnimationFrame(isThere ? () => setTimeout(() => done(performance.now() - start)) : look)
    }
    look()
  })
