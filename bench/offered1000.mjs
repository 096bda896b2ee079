import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'

export const name = 'From a reply with 1,000 rows to choose from to the painted list'
export const unit = 'ms'
export const limit = 500

const runs = 7

/** The median of several tastings; the first, which also loads the editor, doesn't count. */
export async function measure(newPage) {
  const page = await openTastings(newPage)
  const times = []
  for (let run = 0; run <= runs; run++) {
    times.push(await chooseSamples(page))
    await press(page, 'Previous')
    await press(page, 'Cancel')
    await page.getByRole('alertdialog').getByRole('button', { name: 'Drop changes' }).tap()
  }
  return median(times.slice(1))
}

const press = (page, name) => page.getByRole('button', { name, exact: true }).tap()

/** The list of tastings; in each the server offers 1,000 items. */
export async function openTastings(newPage) {
  const page = await newPage()
  await page.addInitScript(offerMany, 1000)
  await signIn(page)
  await page.evaluate(() => openTransactionsClient('tasting'))
  return page
}

/** Begins a tasting and goes on to its samples. How long they take, from the moment at which the client has the server's reply. */
export async function chooseSamples(page) {
  await press(page, 'New tasting')
  const customer = page
    .getByRole('combobox', { name: 'Customer' })
    .or(page.getByRole('textbox', { name: 'Customer' }))
    .first()
  await customer.fill('C1008')
  await customer.blur()
  await page.evaluate(() => new Promise(requestIdleCallback))
  const time = page.evaluate(async () => {
    const frame = () => new Promise(requestAnimationFrame)
    while (!document.querySelector('.offered')) await frame()
    // Runs once the frame has been painted.
    await new Promise((painted) => setTimeout(painted))
    return performance.now() - globalThis.offerArrived
  })
  await press(page, 'Next')
  return time
}

/** The rows of the reply over and over again, each with an item of its own. */
function offerMany(count) {
  const { fetch } = globalThis
  globalThis.fetch = async (address, manner) => {
    const reply = await fetch(address, manner)
    const asked = `${address}&${manner?.body ?? ''}`
    if (!asked.includes('XML_DATA_DETAIL') || !asked.includes('pageContext=2')) return reply
    const root = new DOMParser().parseFromString(await reply.text(), 'text/xml')
    const rows = [...root.getElementsByTagName('Detail2')]
    for (let index = rows.length; index < count; index++) {
      const row = rows[index % rows.length].cloneNode(true)
      row.setAttribute('domID', String(index + 1))
      row.querySelector('item_code').textContent = `X${index}`
      rows[0].parentNode.append(row)
    }
    const text = new XMLSerializer().serializeToString(root)
    globalThis.offerArrived = performance.now()
    return new Response(text)
  }
}
