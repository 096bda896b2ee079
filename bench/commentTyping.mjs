/*
 * Times typing into the comment box while 500 comments are attached to the page. The comments are
 * a canned reply; type runs inside the page and enters its letters through the box's value and an
 * input event.
 */
import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'

export const name = 'Ten letters typed below 500 comments'
export const unit = 'ms'
export const limit = 500

const runs = 7

export async function measure(newPage) {
  const page = await newPage()
  await page.route(/GET_COMMENTS/, (route) => route.fulfill({ contentType: 'application/json', body: JSON.stringify({ RM: 0, CMTS }) }))
  await signIn(page)
  await page.evaluate(() => redirectApplicationClient('SOC.G17~DOC_IDS~'))
  await page.getByRole('button', { name: 'Comments' }).first().tap()
  await page.locator('.comment-container').nth(499).waitFor({ state: 'attached' })
  const box = page.getByRole('dialog', { name: 'Comments' }).getByRole('textbox').last()
  const times = []
  while (times.length < runs) times.push(await box.evaluate(type))
  return median(times)
}

/**
 * Each comment is a minute older than the one before it: number 60 is an hour older than number 0.
 */
const CMTS = Array.from({ length: 500 }, (_, number) => ({
  CI: `C${number}`,
  TX: `Gate ${number} is closed until noon: the floor is wet.`,
  TS: 1_800_000_000_000 - number * 60_000,
  OI: 'DEMO',
  ON: 'Renée Martin',
  RC: 0,
}))

/** Each letter is painted before the next one comes. */
const type = async (box) => {
  const begin = performance.now()
  // Nothing here empties the box: after the first run it has ten more letters, after the seventh
  // seventy more.
  for (const letter of 'ten letters'.replace(' ', '')) {
    box.value += letter
    box.dispatchEvent(new InputEvent('input', { bubbles: true }))
    await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
  }
  return performance.now() - begin
}
