/*
 * Times a long document from the tap on its order until the pages on the first screen are drawn.
 * The way there, through sign-in, library and search to the list of orders, is walked once. Each
 * run then opens the document and cancels it, which leads back to the list where the next run
 * starts.
 */
import { median } from '../tools/median.mjs'
import { haveClient } from './firstList.mjs'

export const name = 'From the tap on a linked order to the first screen of a document with 200 pages'
export const unit = 'ms'
export const limit = 800

const runs = 5

export async function measure(newPage) {
  const page = await newPage()
  await signIn(page)
  await haveClient(page)
  await openOrders(page)
  const times = []
  while (times.length < runs) {
    const order = page.getByText('SO-09990')
    await order.waitFor()
    await page.waitForTimeout(1000) // its user reads which orders there are
    times.push(await openPages(page))
    await page.getByRole('button', { name: 'Cancel' }).tap()
  }
  return median(times)
}

/** Who has one site only finds no documents. */
async function signIn(page) {
  await page.goto('/')
  await page.getByLabel('User Id').fill('DEMO')
  await page.getByRole('textbox', { name: 'Password' }).fill('demo')
  await page.getByRole('button', { name: 'Login' }).tap()
  await page.getByRole('alertdialog').getByRole('button').last().tap()
  for (const name of ['Sales Force Automation', 'Århus cold store']) await page.getByText(name).tap()
}

async function openOrders(page) {
  for (const name of ['Explorer', 'Field force', 'Content Library']) await page.getByText(name, { exact: true }).first().tap()
  await page.getByPlaceholder('Search (Documents)').fill('Großverbraucher')
  for (const name of ['What to do with it', 'Associate']) await page.getByRole('button', { name }).first().tap()
  await page.getByRole('dialog').getByText('Sales orders').tap()
}

async function openPages(page) {
  await page.evaluate(() => {
    // Listens once and is set anew for each opening: the next pointerup is the tap on the order.
    addEventListener('pointerup', () => (globalThis.tappedAt = performance.now()), { capture: true, once: true })
  })
  await page.getByText('SO-09990').tap()
  const time = await page.waitForFunction(() => {
    // Leaves that begin below the screen are left out: at a height of 800, one at 790 needs its
    // canvas and one at 800 doesn't.
    const seen = [...document.querySelectorAll('.pageTile .leaf')].filter((leaf) => leaf.getBoundingClientRect().top < innerHeight)
    // every is true of an empty list, so without the length check the time could end before the
    // first leaf is there.
    return seen.length > 0 && seen.every((leaf) => leaf.querySelector('canvas')) && performance.now() - globalThis.tappedAt
  })
  return time.jsonValue()
}
