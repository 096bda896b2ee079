import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'

export const name = 'From the tap to the first list of an object, 150 ms from the server'
export const unit = 'ms'
export const limit = 1300

const runs = 5

/** Each time on a phone that has never opened such a list. */
export async function measure(newPage) {
  const times = []
  while (times.length < runs) {
    const page = await newPage()
    await signIn(page)
    await haveClient(page)
    await beFarAway(page)
    times.push(await page.evaluate(open))
    await page.context().close()
  }
  return median(times)
}

/** A phone has the client's files with it, and a browser fetches them in the meantime: only the server is waited for. */
export const haveClient = (page) => page.waitForFunction(() => performance.getEntriesByName('client fetched').length)

export async function beFarAway(page) {
  const control = await page.context().newCDPSession(page)
  await control.send('Network.enable')
  await control.send('Network.emulateNetworkConditions', { offline: false, latency: 150, downloadThroughput: -1, uploadThroughput: -1 })
}

/** By the name of the object, as a link of the first page does. */
async function open() {
  await new Promise(requestIdleCallback)
  const start = performance.now()
  openTransactionsClient('sales_order')
  while (!document.querySelector('.row[feeddatajson]')) await new Promise(requestAnimationFrame)
  // Runs once the frame has been painted.
  await new Promise((painted) => setTimeout(painted))
  return performance.now() - start
}
