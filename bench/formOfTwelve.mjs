/*
 * Times the first edit form of an order that seems to have twelve forms, on a slow network. Each
 * run has a page of its own, in which describeTwelve changes requests and replies before the
 * client sees them; openForm does the timing.
 */
import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'
import { beFarAway, haveClient } from './firstList.mjs'
import { openForm } from './form100.mjs'

export const name = 'From the first tap on a record with twelve forms to the one that takes input, 150 ms from the server'
export const unit = 'ms'
export const limit = 950

const runs = 5

/** Each time on a phone that has never opened such a record. */
export async function measure(newPage) {
  const times = []
  while (times.length < runs) {
    const page = await newPage()
    await page.addInitScript(describeTwelve)
    await signIn(page)
    await haveClient(page)
    await page.evaluate(() => openTransactionsClient('sales_order'))
    await page.locator('.row[feeddatajson]').first().tap()
    // The delay starts only now: sign-in and list stay quick, and what the form asks for has to
    // bear it.
    await beFarAway(page)
    times.push(await openForm(page))
    await page.context().close()
  }
  return median(times)
}

/** The sample company has no such object: its orders get further forms, each like the first. */
function describeTwelve() {
  const { fetch } = globalThis
  globalThis.fetch = async (address, manner) => {
    const url = String(address)
    if (url.includes('OBJ_METADATA')) return fetch(url.replace(/FORM_NO=\d+/, 'FORM_NO=1'), manner)
    const reply = await fetch(address, manner)
    if (!url.includes('OBJ_FORMS_DET_N_BUTTON_INFO')) return reply
    const text = await reply.text()
    // The space in the pattern keeps the enclosing forms tag out of the count. With 4 found, 8 are
    // added, numbered 5 to 12; with 12 or more, none.
    const count = text.split('<form ').length - 1
    const further = Array.from({ length: 12 - count }, (_, index) => `<form no="${count + index + 1}"><scrFlag>F</scrFlag></form>`)
    // text() has used up the body of the reply, so the client gets a new Response.
    return new Response(text.replace('</forms>', `${further.join('')}</forms>`))
  }
}
