/*
 * Times how long a tablet-sized page needs to show the first posts of a group once the reply with
 * 1,000 of them has arrived. The reply is stubbed, so the server's work doesn't count. After
 * signing in, the group is opened and left again for each run, and the median is returned.
 */
import { median } from '../tools/median.mjs'
import { noteArrival, signIn } from './feed1000.mjs'

export const name = 'From 1,000 posts of a group to their first page on a tablet'
export const unit = 'ms'
export const limit = 400

const runs = 7

export async function measure(newPage) {
  const page = await newPage()
  await page.setViewportSize({ width: 1024, height: 768 })
  await page.addInitScript(noteArrival, 'CollabGetGroupPosts')
  await page.route(/CollabGetGroupPosts/, (route) => route.fulfill({ contentType: 'text/xml', body: `<Root>${posts}</Root>` }))
  await signIn(page)
  // This first opening is not counted.
  await openOnce(page)
  const times = []
  while (times.length < runs) times.push(await openOnce(page))
  return median(times)
}

const posts = Array.from(
  { length: 1000 },
  (_, number) =>
    `<post id="P${number}" disabled="N"><owner>DEMO</owner><message>Gate ${number} is closed until noon: the floor is wet.</message><date>05-Jan-2027 08:12:40</date><attachments/><owner_name>Renée Martin</owner_name><delete>N</delete></post>`,
).join('')

async function openOnce(page) {
  await page.evaluate(() => {
    globalThis.fileArrived = undefined
    redirectApplicationClient('SOC.G17~DOC_IDS~')
  })
  // Until an arrival is noted, the subtraction gives NaN, which is falsy, so the wait goes on. The
  // first truthy difference is itself the measured time.
  const time = await page.waitForFunction(() => document.querySelectorAll('.post').length > 9 && performance.now() - globalThis.fileArrived)
  await page.getByRole('button', { name: 'Back' }).last().tap()
  // Posts left in the page would satisfy the next run's count of more than nine at once.
  await page.locator('.post').first().waitFor({ state: 'detached' })
  return time.jsonValue()
}
