/*
 * Times one keystroke in the assistant's question box, with 1,000 questions on offer and a long
 * conversation above it. The question list is a canned reply, talk puts the conversation straight
 * into the page, and typeLast then does all nine timings on that same page, inside the browser.
 */
import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'

export const name = 'From a key in the assistant to matches among 1,000 questions, below 300 messages'
export const unit = 'ms'
export const limit = 100

const runs = 9

export async function measure(newPage) {
  const page = await newPage()
  // Set before the sign-in, so that the list is replaced whenever the client asks for it.
  await page.route(/intent_metadata\.json/, (route) =>
    route.fulfill({ contentType: 'application/json', body: JSON.stringify({ DETAILS }) }),
  )
  await signIn(page)
  await page.evaluate(() => redirectApplicationClient('ASK.'))
  await page.getByText('What would you like to know?').waitFor()
  await page.evaluate(talk)
  // nth counts from zero, so a 301st bubble has to be there before the typing starts.
  await page.locator('.msg-bubble').nth(300).waitFor({ state: 'attached' })
  const box = page.getByLabel('Your question')
  const times = []
  while (times.length < runs) times.push(await box.evaluate(typeLast))
  return median(times)
}

const DETAILS = Array.from({ length: 1000 }, (_, number) => ({
  VEK_INTENT_ID: `Q${number}`,
  INVOC_DESCR: `Sales of "Épicerie No. ${number}" this week`,
  INVOC_STRING: '',
  INTENT_GROUP: 'Sales',
  INTENT_ARGS: [],
}))

/** 150 questions with their answers, some of them tables. */
function talk() {
  const { conversation } = document.querySelector('vek-assistant')
  const rows = Array.from({ length: 6 }, (_, number) => [`Customer ${number}`, '1,250.75'])
  const table = {
    response: [{ colStyle: ['', 'vek-numberClass'], rows }],
    template: '<table class="table">{{context.rows}}{{context.total}}</table>',
  }
  const sentence = { response: '<b>35,635.31 EUR</b>, 42 orders.', template: '' }
  // Numbers 0, 5 and so on up to 145 get the table: 30 tables and 120 sentences.
  for (let number = 0; number < 150; number++)
    conversation.addAnswered(`Sales of week ${number}`, { identity: '', modelName: '', intents: [], ...(number % 5 ? sentence : table) })
}

/** The key that makes a whole word of it finds all questions. */
async function typeLast(box) {
  const type = (text) => {
    box.value = text
    box.dispatchEvent(new InputEvent('input', { bubbles: true }))
  }
  const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
  // Goes back by one letter, so that chips left from the run before can go; the loop below would
  // take them for new ones.
  type('Sale')
  await painted()
  await painted()
  const begin = performance.now()
  type('Sales')
  // Gives up after 100 frames, so that a run without chips ends too.
  for (let frame = 0; frame < 100 && !document.querySelector('.offers .chip'); frame++) await painted()
  return performance.now() - begin
}
