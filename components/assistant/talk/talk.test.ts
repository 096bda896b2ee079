/*
 * Checks the talk of the assistant in a real browser, first its plain functions, then the whole
 * plugin. The later tests mount it with place, type into its box and read the bubbles with said,
 * while fetch and the functions of the page are replaced by mocks. What was asked is collected in
 * sent, which is emptied before each test. The entries of answers are not: the greeting that the
 * first of these tests sets is expected by later ones, so their order matters.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { offer } from '../../../kit/window.ts'
import type { IntentDefinition } from '../../../wire/assistant/intents.ts'
import type { AnswerContext } from '../../../wire/assistant/invokeIntent.ts'
import { HostPlugin } from '../../host/mounting/HostPlugin.ts'
import '../../main.ts'
import { drawAnswer, getTotalData } from './drawAnswer.ts'
import { filterIntents } from './filterIntents.ts'
import { getDefaultDateObj, Invocation } from './Invocation.ts'
import { TimeAgoPipe } from './TimeAgoPipe.ts'

const intentOf = (id: string, question: string, more: Partial<IntentDefinition> = {}): IntentDefinition => ({
  VEK_INTENT_ID: id,
  INVOC_DESCR: question,
  INVOC_STRING: question,
  INTENT_GROUP: '',
  INTENT_ARGS: [],
  ...more,
})
const intents = [
  intentOf('WEEK', 'Sales this week'),
  intentOf('ITEM', 'Sales of "an item" < 5 EUR'),
  intentOf('SITE', 'sales of a site'),
  intentOf('ALL', 'Sales'),
  intentOf('DEBT', 'Who owes us money'),
]

// "Sales" must be followed by a blank, so the question that is just "Sales" isn't found, nor does
// "sale" find any. WEEK and SITE both have 15 characters and keep their order in the list; ITEM is
// longer and comes last. Two words, as in "OWES us", are looked for anywhere, while "%" alone
// leaves nothing to look for. Of the ids, "ull" is dropped and "SITE" merges with "site".
test.each([
  ['Sales', 'WEEK SITE ITEM'],
  ['sale', ''],
  ['money', ''],
  ['%money', 'DEBT'],
  ['OWES us', 'DEBT'],
  ['sales of', 'SITE ITEM'],
  ['%', ''],
  [['site', 'ull', 'SITE', 'debt'], 'SITE DEBT'],
])('%j finds %j', (query, ids) => {
  const found = filterIntents(query, intents).map(({ VEK_INTENT_ID }) => VEK_INTENT_ID)
  expect(found.join(' ')).toBe(ids)
})

test('a gap whose name begins that of another one leaves it alone; dates begin with what their word means', () => {
  localStorage.APPL_DATE_FORMAT = 'yyyy-MM-dd'
  const gap = (ARG_NAME: string, more = {}) => ({
    ARG_NAME,
    ARG_DESCR: '',
    ARG_TYPE: '',
    DEF_VALUE: '',
    data_model_name: '',
    fieldName: '',
    ...more,
  })
  const args = [
    gap('SITE'),
    gap('SITE_CODE', { DEF_VALUE: 'A:SITE' }),
    gap('DAY', { ARG_TYPE: 'date', DEF_VALUE: 'Yesterday' }),
    gap('OBJ'),
  ]
  // SITE comes first among the gaps and is empty, so a plain replacement of ":SITE" would spoil
  // ":SITE_CODE", and also the value "A:SITE" that is put in. The empty gap leaves the two blanks
  // before "on" that the pattern below expects.
  const invocation = new Invocation(intentOf('X', 'X', { INVOC_STRING: 'From :SITE_CODE to :SITE on :DAY', INTENT_ARGS: args }))
  const day = getDefaultDateObj('two days ago')!
  // The comparison is strict, so one millisecond less lets a difference of exactly two days pass.
  expect(Date.now() - day.getTime()).toBeGreaterThan(2 * 86_400_000 - 1)
  expect(getDefaultDateObj('later')).toBeUndefined()
  expect(invocation.message).toMatch(/^From A:SITE to {2}on \d{4}-\d\d-\d\d$/)
  // The stored date format would otherwise outlive this test, and a later one expects a day as
  // 28/02/27.
  localStorage.clear()
})

// Minutes and hours are rounded down: 7500 seconds are two hours and five minutes. Weeks are
// rounded up, so eight days make two. A time in the future gives no words.
test.each([
  [59, 'Just now'],
  [61, '1 minute ago'],
  [7500, '2 hours ago'],
  [25 * 3600, 'Yesterday'],
  [7 * 86_400, '1 week(s) ago'],
  [8 * 86_400, '2 week(s) ago'],
  [-60, ''],
])('%i seconds ago is "%s"', (seconds, words) => expect(TimeAgoPipe.transform(Date.now() - seconds * 1000)).toBe(words))

test('a table has its lines and totals where the template wants them; its values are text', () => {
  const colStyle = ['vek-textClass', 'vek-numberClass']
  const rows = [
    ['<b>Café</b>', '1,250.25'],
    ['{{context.total}}', '-'],
    ['', 2],
  ]
  const context = { colStyle, rows, title: '<i>Debts</i>' } as AnswerContext
  const unclear = [...rows, ['Returned', '(200.00)']]
  // "-" counts as 0, so the second column is 1250.25 + 0 + 2. "(200.00)" can't be read and makes
  // the whole sum null rather than a wrong number. The text column has no sum, but without rows
  // each column gives 0, whatever its style.
  expect([rows, unclear, []].map((some) => getTotalData([{ colStyle, rows: some }]))).toEqual([
    [null, 1252.25],
    [null, null],
    [0, 0],
  ])
  const template = '<p>{{title}}</p><table><tr><th>Who</th></tr>{{context.rows}}{{context.total}}</table>'
  const bubble = drawAnswer({ identity: '1', response: [context], template, modelName: '', intents: [] })
  const lines = [...bubble.querySelectorAll('table tr')].map((line) => [...line.children].map(({ textContent }) => textContent).join('|'))
  // The cell with "{{context.total}}" stays as it is, because places are looked for in the
  // template before any value is put in. The total has two decimals since "1,250.25" above it has
  // some.
  expect(lines).toEqual(['Who', '<b>Café</b>|1,250.25', '{{context.total}}|-', '|2', 'Total|1,252.25'])
  // Neither the title nor the name may become markup, though both contain tags.
  expect(bubble.querySelector('i, b')).toBeNull()
  expect(drawAnswer({ identity: '1', response: [], template, modelName: '', intents: [] }).textContent).toBe('Nothing was found.')
})

// A table body inside a div or p is dropped by the HTML parser, so the second and fourth template
// have no place for their lines, which then stand in a table below. The loop in the third only
// mentions context.rows: its own cell is left empty and the rows follow below as well. The total
// there is 3 + 4, without decimals.
test.each([
  ['<p>{{context.name}}: {{ context.debt }}</p>', 'Café: 12'],
  ['<p>{{context.name}}</p><div>{{context.rows}}</div>', 'Café|Soap|3|Tea|4'],
  ['<table><tr *ngFor="let row of context.rows"><td>{{row}}</td></tr></table>', '|Soap|3|Tea|4'],
  ['<b>{{context.name}}</b><p>{{context.total}}</p>', 'Café|Total|7'],
  ['<p></p>', ''],
])('an answer is drawn whatever its template calls its values: %s', (template, words) => {
  const context = {
    name: 'Café',
    debt: 12,
    colStyle: ['', 'vek-numberClass'],
    rows: [
      ['Soap', 3],
      ['Tea', 4],
    ],
  } as AnswerContext
  const bubble = drawAnswer({ identity: '1', response: [context], template, modelName: '', intents: [] })
  const shown = [...bubble.querySelectorAll('p, b, td')].map(({ textContent }) => textContent!.trim())
  // Empty texts are left out except the first, which is why the words for the loop begin with "|".
  expect(shown.filter((text, place) => text || !place).join('|')).toBe(words)
})

const day = { ARG_NAME: 'DAY', ARG_DESCR: 'Day', ARG_TYPE: 'date', DEF_VALUE: '', data_model_name: '', fieldName: '' }
const untilDay = intentOf('DAY', 'Visits until a day', { INVOC_STRING: 'Visits until :DAY', INTENT_ARGS: [day] })

/** What the server gets, and its answer: by the id of the question, or the text. */
const answers: Record<string, (identity: string) => object> = {}
/**
 * Emptied by its length, so that the mocked fetch goes on writing to the same array.
 */
const sent: Record<string, unknown>[] = []
const speech = { canListen: async () => true, mayListen: async () => true, listen: vi.fn() }
/**
 * Its only gap has a default value, so it can be carried out without a form.
 */
const openRates = intentOf('OPEN_HOME_SCREEN', 'Open the rates', {
  INTENT_ARGS: [{ ...day, ARG_NAME: 'OBJ_NAME', ARG_TYPE: '', DEF_VALUE: 'rates' }],
})
/** As a database with codes of fixed length has them. */
const known = [...intents, untilDay, openRates].map((one) => ({ ...one, VEK_INTENT_ID: one.VEK_INTENT_ID.padEnd(20) }))
const openObject = vi.fn()
offer({
  speechRecognition: speech,
  callDataModel: (_: object, done: (name: string, rows: object) => void) => done('', { DETAILS: known }),
  openTransactionsClient: openObject,
})

beforeEach(() => {
  sent.length = 0
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address) => {
    const asked = JSON.parse(new URL(String(address), location.href).searchParams.get('INTENT_PARAM') ?? '{}')
    // Requests without an identity are no questions: they get a plain "true" and don't appear in
    // sent.
    if (!asked.identity) return new Response('true')
    sent.push(asked)
    const answer = answers[asked.INPUT_TEXT ?? asked.VEK_INTENT_ID]?.(asked.identity) ?? { response: `On ${asked.USER_MSG}` }
    // The answer is spread behind the identity and may replace it, which is how a test can answer
    // for another question.
    return new Response(JSON.stringify({ Response: { identity: asked.identity, ...answer } }))
  })
})
// Without forgetting the user, the next test would open with the conversation of this one.
afterEach(() => {
  forgetUser()
  vi.restoreAllMocks()
})

function place(more = {}): void {
  // The whole body is replaced, so a second call within a test opens the assistant anew.
  document.body.innerHTML = '<div id="here" class="componentPopup"></div>'
  const data = { 'target-id': 'here', compData: more, cacheComp: true }
  HostPlugin.loadPlugin('vek-assistant', data, HostPlugin.pluginMI)
}
const box = page.getByLabelText('Your question')
const said = (): string[] => [...document.querySelectorAll('.msg-bubble')].map(({ textContent }) => textContent!.trim())

test('an answer that comes twice, or for another question, counts once; the other question stays open', async () => {
  answers.WELCOME = () => ({ response: 'Good morning' })
  // Identity "1" belongs to the question before; this one is sent as "2". Its answer must
  // therefore be ignored, and the question is offered again.
  answers['What now?'] = () => ({ identity: '1', response: 'An answer of before' })
  place()
  await expect.poll(said).toEqual(['Good morning'])
  await userEvent.type(box, 'Sales this week{Enter}')
  await expect.poll(said).toContain('On Sales this week')
  await userEvent.type(box, 'What now?{Enter}')
  await expect.poll(() => said().at(-1)).toContain('Your question is kept.')
  // From now on the default answer applies, which carries the identity that was asked for.
  delete answers['What now?']
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(said).toEqual(['Good morning', 'Sales this week', 'On Sales this week', 'What now?', 'On What now?'])
  // The second try keeps identity "2". The ids are sent without the blanks that pad them to 20
  // characters in known, and a text that fits no question has an empty id.
  expect(sent.map(({ identity, VEK_INTENT_ID }) => [identity, VEK_INTENT_ID])).toEqual([
    ['00', 'WELCOME'],
    ['1', 'WEEK'],
    ['2', ''],
    ['2', ''],
  ])
})

test('a question that is asked before the list of them has come waits for it; one with gaps is filled in then', async () => {
  const late: (() => void)[] = []
  // The callbacks are kept instead of called, so the list of questions arrives only when the test
  // lets it.
  vi.stubGlobal('callDataModel', (_: object, done: (name: string, rows: object) => void) =>
    late.push(() => done('', { DETAILS: [...intents, untilDay] })),
  )
  place()
  for (const text of ['sales this week', 'Who is it?', 'Visits until a day']) await userEvent.type(box, `${text}{Enter}`)
  await expect.poll(said).toContain('Visits until a day')
  // Three questions have been entered, but nothing except the greeting may be sent before the list
  // is there.
  expect(sent.map(({ VEK_INTENT_ID }) => VEK_INTENT_ID)).toEqual(['WELCOME'])
  for (const come of late) come()
  await expect.element(page.getByRole('textbox', { name: 'Day' })).toBeVisible()
  await expect.poll(() => sent.map((one) => one.VEK_INTENT_ID)).toEqual(['WELCOME', 'WEEK', ''])
  // The question with a gap has become a form, so its bubble is gone until it is really sent.
  expect(said()).not.toContain('Visits until a day')
  vi.unstubAllGlobals()
})

test('opened again, the conversation goes on, with the notification that leads there; the next user finds none of it', async () => {
  place()
  await expect.poll(said).toEqual(['Good morning'])
  const response = JSON.stringify({ Response: { identity: '00', response: '<b>Three</b> orders' } })
  // A notification that brings its response is shown without asking the server.
  place({ notificationRequest: 'Which orders wait?', notificationResponse: response })
  await expect.poll(said).toEqual(['Good morning', 'Which orders wait?', 'Three orders'])
  // "{}" holds no response, so this time the question is sent and gets the default answer.
  place({ notificationRequest: 'Who has paid?', notificationResponse: '{}' })
  await expect.poll(() => said().at(-1)).toBe('On Who has paid?')
  forgetUser()
  place()
  await expect.poll(said).toEqual(['Good morning'])
})

test('a question with a date that is none isn’t sent; asked again by the assistant, it has what was filled in', async () => {
  answers.DAY = () => ({ response: 'Of whom?', intents: ['DAY'] })
  place()
  await userEvent.type(box, 'Visits until a day{Enter}')
  const until = page.getByRole('textbox', { name: 'Day' })
  // February has no 31st: the form must show an alert and send nothing.
  await userEvent.type(until, '31/2/27{Enter}')
  await expect.element(page.getByRole('alert')).toBeVisible()
  expect(sent.map(({ VEK_INTENT_ID }) => VEK_INTENT_ID)).toEqual(['WELCOME'])
  await userEvent.fill(until, '28/2/27')
  await page.getByRole('button', { name: 'Send' }).click()
  // The value is sent under the name of its gap, with the month filled up to two digits.
  await expect.poll(() => sent.at(-1)?.DAY).toBe('28/02/27')
  await page.getByRole('button', { name: 'Visits until a day' }).click()
  // The answer named DAY in its intents, which made the button; its form starts with the day sent
  // before.
  await expect.element(until).toHaveValue('28/02/27')
})

test('words come into the box while they are said; a key ends listening, and what is typed stays', async () => {
  let hear = (_text: string, _isWhole: boolean): void => {}
  speech.listen.mockImplementation((heard: typeof hear, until: AbortSignal) => {
    hear = heard
    return new Promise<void>((end) => until.addEventListener('abort', () => end()))
  })
  place()
  await page.getByRole('button', { name: 'Speak' }).click()
  await expect.poll(() => speech.listen.mock.calls.length).toBe(1)
  hear('Sales', false)
  await expect.element(box).toHaveValue('Sales')
  await userEvent.type(box, '!')
  // Whole words would normally be sent at once. The key has already ended listening, so these late
  // ones must neither replace "Sales!" nor be sent.
  hear('Something else', true)
  await expect.element(page.getByRole('button', { name: 'Speak' })).toBeVisible()
  await expect.element(box).toHaveValue('Sales!')

  // A phone that is stopped hands over what it has heard.
  speech.listen.mockImplementation((heard: typeof hear, until: AbortSignal) => {
    return new Promise<void>((end) => until.addEventListener('abort', () => end(heard('this week', false))))
  })
  await page.getByRole('button', { name: 'Speak' }).click()
  // The button only aborts the signal and still takes words handed over during the abort, unlike a
  // key, which drops them. They come behind what was typed.
  await page.getByRole('button', { name: 'Stop listening' }).click()
  await expect.element(box).toHaveValue('Sales! this week')

  // Listening fails here without having been stopped, so the reason is shown; after a stop the
  // same error would only be logged.
  speech.listen.mockRejectedValueOnce(new Error('not-allowed'))
  await page.getByRole('button', { name: 'Speak' }).click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Nobody can listen now.')
})

test('an object counts as opened once it is', async () => {
  // False means that nothing was opened: the first try has to fail visibly and only the second may
  // report success.
  openObject.mockResolvedValueOnce(false).mockResolvedValue(true)
  place()
  await userEvent.type(box, 'Open the rates{Enter}')
  await expect.poll(() => said().at(-1)).toContain('It can’t be opened.')
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect.poll(() => said().at(-1)).toBe('Opened.')
  expect(openObject).toHaveBeenLastCalledWith('rates')
})

test('whoever comes to speak is heard at once, also where the assistant is still there; a greeting doesn’t begin it again', async () => {
  let greet = (): void => {}
  const greeted = new Promise<void>((done) => (greet = done))
  // Taken before the next line replaces it; fetched later, it would be the new function calling
  // itself.
  const send = vi.mocked(fetch).getMockImplementation()!
  vi.mocked(fetch).mockImplementation(async (...asked) => {
    if (String(asked[0]).includes('WELCOME')) await greeted
    return send(...asked)
  })
  // With this preference the greeting itself asks to start listening, which must not happen when
  // the user has begun already.
  answers.WELCOME = () => ({ response: 'Good morning', userPref: 'speech' })
  // Reset, because calls of earlier tests would spoil the count below.
  speech.listen.mockReset().mockImplementation(async (heard: (text: string, isWhole: boolean) => void) => {
    heard('Sales', false)
    // Never resolves, so listening lasts until something in the assistant ends it.
    await new Promise(() => {})
  })
  place({ listens: true })
  await expect.element(box).toHaveValue('Sales')
  await userEvent.clear(box)
  // The greeting is released only after the words were heard and cleared, the moment at which a
  // second start would do harm.
  greet()
  await expect.poll(said).toEqual(['Good morning'])
  await expect.element(page.getByRole('button', { name: 'Speak' })).toBeVisible()
  expect(speech.listen).toHaveBeenCalledTimes(1)

  await userEvent.type(box, 'Visits until a day{Enter}')
  // Opened again in the middle of a question with a gap, it must listen anew and bring "Sales"
  // into the box once more.
  place({ listens: true })
  await expect.element(box).toHaveValue('Sales')
})
