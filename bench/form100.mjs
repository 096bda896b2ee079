/*
 * Times the opening of an order's edit form whose fields are made up here. answerAtOnce replaces
 * the page's fetch and answers from memory, which keeps the server out of the repeated openings.
 * openOrders leads to the first order, openForm times one opening from its menu, and openForms
 * repeats that. Other benches call these steps with other counts and formats.
 */
import { median } from '../tools/median.mjs'
import { signIn } from './feed1000.mjs'

export const name = 'From the tap to a form of 100 fields, two of them with maps, with a server that answers at once'
export const unit = 'ms'
export const limit = 250

export const measure = async (newPage) => openForms(await openOrders(newPage, 100))

const runs = 7

const route = '(55.676, 12.568,9)~(55.458, 12.182,3)~(55.642, 12.08,41)'
/** Format and value. */
const maps = [
  ['[xmltype]', '(55.676, 12.568)'],
  ['[bipolarMap]', route],
]

/** The list of orders; the forms that are opened from it have as many fields as are wanted, the first of them with a format of their own. */
export async function openOrders(newPage, count, formats = maps) {
  const page = await newPage()
  // Init scripts take effect with the next navigation, so this has to come before signIn. The
  // function is sent as text: it can use its argument, but nothing else of this module.
  await page.addInitScript(answerAtOnce, { count, formats })
  await signIn(page)
  await page.evaluate(() => openTransactionsClient('sales_order'))
  await page.locator('.row[feeddatajson]').first().tap()
  return page
}

/** The median of several openings; the first, which also loads the editor, doesn't count. */
export async function openForms(page) {
  await openForm(page)
  const times = []
  while (times.length < runs) {
    await page.getByRole('button', { name: 'Back' }).tap()
    times.push(await openForm(page))
  }
  return median(times)
}

/**
 * Needs an opened order on the page. The form stays open afterwards, so a caller taps Back before
 * the next opening.
 */
export async function openForm(page) {
  await page.getByRole('button', { name: 'More actions' }).tap()
  const edit = page.getByRole('dialog').getByText('Edit', { exact: true })
  return edit.evaluate(async (button) => {
    await new Promise(requestIdleCallback) // the list and the menu are done
    const start = performance.now()
    button.click()
    const frame = () => new Promise(requestAnimationFrame)
    while (!document.querySelector('.field [id]')) await frame()
    // Runs once the frame has been painted.
    await new Promise((painted) => setTimeout(painted))
    return performance.now() - start
  })
}

function answerAtOnce({ count, formats }) {
  const kinds = ['', '', 'decimal', 'java.util.Date', '']
  const names = Array.from({ length: count }, (_, index) => `field${index}`)
  // For field7 the label becomes TextObject~OBJSEP~name=field7_t&text=The+field7~ELEMSEP~.
  // URLSearchParams writes a tilde inside a value as %7E, so values can't be mistaken for these
  // separators.
  const element = (kind, values) => `${kind}~OBJSEP~${new URLSearchParams(values)}~ELEMSEP~`
  const columns = names.map((name, index) =>
    element('ColumnObject', { name, type: kinds[index % 5], format: formats[index]?.[0] ?? '', required: index % 9 ? '' : '1' }),
  )
  const labels = names.map((name) => element('TextObject', { name: `${name}_t`, text: `The ${name}` }))
  const choices = names.map((name, index) =>
    element('table_column', { name, values: index % 5 === 4 ? 'Yes~OPTVALSEP~Y~OPTSEP~No~OPTVALSEP~N' : '' }),
  )
  const answers = new Map([
    ['/vetra/RIAWizardHandlerServlet OBJ_METADATA 1', [...columns, ...labels, ...choices].join('')],
    [
      '/vetra/ZynEditorHandlerServlet XML_DATA_DETAIL 1',
      `<Root><Detail1 domID="1">${names.map((name, index) => `<${name}>${formats[index]?.[1] ?? index}</${name}>`).join('')}</Detail1></Root>`,
    ],
  ])
  const { fetch } = globalThis
  globalThis.fetch = async (address, manner) => {
    const { pathname, search } = new URL(address, location.href)
    const asked = new URLSearchParams(`${search}&${manner?.body ?? ''}`)
    // ACTION=OBJ_METADATA and FORM_NO=1 give the first key above, if the path fits. Requests to
    // one path that differ only in other parameters share an answer.
    const key = [pathname, asked.get('ACTION') ?? asked.get('flag'), asked.get('FORM_NO')].join(' ')
    // The first request with a new key goes to the server. Its text is kept, not its Response,
    // since a body can be read only once.
    if (!answers.has(key)) answers.set(key, await (await fetch(address, manner)).text())
    return new Response(answers.get(key))
  }
}
