/*
 * Plays a client that edits records, from the opened form to the booked transaction, through the
 * same wire modules that write its requests and read its replies. A test opens a record as rows,
 * changes their fields in place, writes them back as detail XML and finishes. It then opens the
 * record or reads the top of the list again, because a reply alone doesn't prove what was stored.
 * Objections come back inside ordinary replies, either as mistakes of type E or as warnings of
 * type W, which a forced finish passes over.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { itemChangeFields } from '../../../wire/details/itemChangeFields.ts'
import { attributeNode, type DetailField, type DetailRow, readDetails, writeDetail } from '../../../wire/records/detailXml.ts'
import { feedFile, feedRows } from '../../../wire/records/feedRows.ts'
import { isAbout, readFinishMessage } from '../../../wire/records/finishMessage.ts'
import { type Booked, finishTransaction } from '../../../wire/records/finishTransaction.ts'
import { itemChange } from '../../../wire/records/itemChange.ts'
import { nextForm } from '../../../wire/records/nextForm.ts'
import { type EditedForm, recordData } from '../../../wire/records/recordData.ts'
import { summary } from '../../../wire/records/summary.ts'
import { readErrors, type ServerError } from '../../../wire/refusal.ts'
import { enter, startAfresh } from '../instructions.ts'
import { send, sendForText } from '../send.ts'

const object = 'sales_order'
const editor = (mode: EditedForm['mode'], keys = '', form = 1): EditedForm => ({
  object,
  form,
  formType: '',
  editorId: 'DEMO17',
  mode,
  keys,
})
const valueIn = ({ fields }: DetailRow, name: string): string | undefined => fields.get(name)?.value
/**
 * Changes the row itself, so later writes of the same row carry the new values. Other properties
 * of a field are kept; a field that the row lacks gets a value alone, since spreading undefined
 * adds nothing.
 */
const set = (row: DetailRow, values: Record<string, string>): void => {
  const fields = Object.entries(values).map(([name, value]) => [name, { ...(row.fields.get(name) as DetailField), value }] as const)
  row.fields = new Map([...row.fields, ...fields])
}
/**
 * It is put before the row's own fields in the Map, where a later entry with the same key wins. A
 * row marked with updateFlag "D" therefore stays deleted.
 */
const isNew = [attributeNode, { value: '<attribute updateFlag="A" IS_CHANGE="Y"/>', attributes: {} }] as const
/** Of a row that says nothing of itself an editor says that it is new. */
const write = (rows: DetailRow[]): string =>
  rows.map((row) => writeDetail({ ...row, fields: new Map([isNew, ...row.fields]) }, object)).join('')
/**
 * Keeps the four properties that the tests compare, so that others can't upset toEqual.
 */
const objections = (reply: string): Partial<ServerError>[] | undefined =>
  readErrors(reply)?.map(({ type, field, domID, description }) => ({ type, field, domID, description }))

/**
 * One reply holds the rows of all forms. The result has those of form 1 first, then those of form
 * 2; whoever needs form 3 has to read the reply himself.
 */
async function open(edited: EditedForm): Promise<DetailRow[][]> {
  const reply = await sendForText(recordData, { ...edited, domID: '1' })
  return [1, 2].map((form) => readDetails(reply, form))
}
const finish = (edited: EditedForm, details: string, forced = false): Promise<string> =>
  sendForText(finishTransaction, { ...edited, details, forced })
const next = (edited: EditedForm, detail: string): Promise<string> => sendForText(nextForm, { ...edited, fields: '', detail })
/**
 * Takes two requests: the first has the rows listed and names a file, the second fetches that
 * file. Rows 1 to 1 without a search give the top of the list, which is where a newly booked order
 * is expected.
 */
async function firstOrder(): Promise<DetailRow> {
  const none = { query: '', argNames: '', argTypes: '', argValues: '', search: '' }
  const reply = await send(feedRows, { object, ...none, rows: [1, 1] })
  const { rows } = await send(feedFile('1'), reply as { file: string })
  return readDetails(rows[0]!, 1)[0]!
}

// Several tests book records, and one counts on SO-10000 heading the list before it adds SO-10001.
// What one test books must therefore not be left for the next.
beforeEach(() => enter('DEMO'))
afterEach(() => startAfresh())

test('an order is changed, line by line, and booked once; its summary is pushed', async () => {
  const edited = editor('E', `${valueIn(await firstOrder(), 'order_no')}:`)
  const [[header], lines] = (await open(edited)) as [[DetailRow], DetailRow[]]
  const [line, unwanted] = lines
  // Amounts are texts with two decimals, so the sum is brought to the same form before it is
  // compared.
  const total = (rows: DetailRow[]): string => rows.reduce((sum, row) => sum + Number(valueIn(row, 'amount')), 0).toFixed(2)
  expect(total(lines)).toBe(valueIn(header, 'amount'))
  // By form number, the columns whose change is reported to the server. The tax columns stand
  // under -1, and a form without such columns still has its entry.
  expect(await send(itemChangeFields, { object })).toEqual(
    new Map([
      [1, ['cust_code', 'shipping', 'wine_code']],
      [-1, ['tax_env', 'tax_perc']],
      [2, ['item_code', 'quantity']],
      [3, []],
    ]),
  )

  // Only item and quantity are set. Price and amount have to come from the server: 4 times 13.75
  // is 55.00.
  set(line!, { item_code: '11037', quantity: '4' })
  const change = { ...editor('E', '', 2), field: 'item_code', domID: '1', detail: write([line!]) }
  const [changed] = readDetails(await sendForText(itemChange, change), 2)
  expect([valueIn(changed!, 'price'), valueIn(changed!, 'amount')]).toEqual(['13.75', '55.00'])

  const added: DetailRow = {
    form: 2,
    domID: '90',
    attributes: {},
    fields: new Map([[attributeNode, { value: '<attribute updateFlag="A"/>', attributes: {} }]]),
  }
  set(added, { item_code: '11020', quantity: '2' })
  // A deleted line needs no more than its mark; its columns are left out.
  unwanted!.fields = new Map([[attributeNode, { value: '<attribute updateFlag="D"/>', attributes: {} }]])
  const details = write([line!, unwanted!, added])
  // The socket has to be open, and its listener in place, before the order is finished, or the
  // pushed message could be missed.
  const socket = new WebSocket('/vetra/sessionpushnotification/DEMO')
  await new Promise((come) => socket.addEventListener('open', come))
  const pushed = new Promise<string>((come) => socket.addEventListener('message', ({ data }) => come(data)))
  const reply = await finish(edited, details)
  // Sending the same details again must give the first reply and not book anew. Otherwise the
  // added line could be there twice, which the number of lines below would show.
  expect(await finish(edited, details)).toBe(reply)

  const booked = finishTransaction.read(reply) as unknown as Booked
  const { transaction } = booked
  const [[after], now] = (await open(edited)) as [[DetailRow], DetailRow[]]
  // One line went and one came, so the number is the same. The added one is last: two of item
  // 11020 make 49.80.
  expect(now).toHaveLength(lines.length)
  expect([valueIn(now[0]!, 'amount'), valueIn(now.at(-1)!, 'amount')]).toEqual(['55.00', '49.80'])
  expect(valueIn(await firstOrder(), 'amount')).toBe(total(now))
  // A transaction is the key without the colon that closes it in keys.
  expect(`${transaction}:`).toBe(edited.keys)
  const message = readFinishMessage(await pushed)!
  expect(isAbout(message, booked)).toBe(true)
  // The pushed summary must already have the new amount, not the one from before the change.
  expect(valueIn(readDetails(message.summary, 1)[0]!, 'amount')).toBe(valueIn(after, 'amount'))
  // The name of this customer has angle brackets, which must arrive as text and not as an element.
  const markup = await send(summary, { object, transaction, summary: message.summary })
  expect(markup).toMatchObject({
    kind: 'markup',
    markup: expect.stringContaining('<td>Gasthof Drei Mohren &lt;Inh. Jörg Österle&gt;</td>'),
  })
  socket.close()
})

test('several values can stand in a field, each of those that it offers', async () => {
  const edited = { ...editor('E', 'C1008:'), object: 'customer' }
  const [[customer]] = (await open(edited)) as [[DetailRow]]
  // Uses writeDetail directly, because write would name the sales order as object and mark the row
  // as new.
  const save = (delivery_days: string): Promise<string> => {
    set(customer, { delivery_days })
    return finish(edited, writeDetail(customer, 'customer'))
  }
  // The values are parted by commas and checked one by one: MO passes, and the objection names SU
  // alone.
  expect(objections(await save('MO,SU'))).toMatchObject([{ field: 'delivery_days', description: `"SU" can't be chosen.` }])
  expect(finishTransaction.read(await save('MO,FR'))).toMatchObject({ kind: 'booked' })
})

test('a new order says what is wrong with it, what has to be confirmed, and then is the first of the list', async () => {
  const edited = editor('A')
  const [[header]] = (await open(edited)) as [[DetailRow]]
  // The number is still empty here, as it is given when the order is booked.
  expect([valueIn(header, 'status'), valueIn(header, 'order_no')]).toEqual(['D', ''])
  const missing = { type: 'E', domID: '1', field: 'cust_code', description: 'Customer is missing.' }
  expect(objections(await next(edited, write([header])))).toEqual([missing])

  // A delivery one day before the order is a mistake and holds the form back. On the same day, as
  // set next, there is merely a warning.
  set(header, { cust_code: 'C1008', order_date: '05-Jan-2027', delivery_date: '04-Jan-2027' })
  const early = { type: 'E', domID: '1', field: 'delivery_date', description: 'Must be after the order date' }
  expect(objections(await next(edited, write([header])))).toEqual([early])
  set(header, { delivery_date: '05-Jan-2027' })
  const passed = await next(edited, write([header]))
  expect(objections(passed)).toMatchObject([{ type: 'W', field: 'delivery_date' }])
  // A warning doesn't hold back the next form: the same reply brings the line with which a new
  // order begins.
  const [line] = readDetails(passed, 2)
  expect(valueIn(line!, 'item_name')).toBe('Delivery in cooled boxes')

  // Turns that first line into another item, in a quantity that takes the order beyond the credit
  // limit of the customer.
  set(line!, { item_code: '11241', quantity: '400' })
  const details = write([header, line!])
  expect(objections(await finish(edited, details))).toMatchObject([
    { type: 'W', field: '', description: expect.stringMatching(/^115,600\.00 EUR is more than the credit limit/) },
  ])
  // A warning that isn't confirmed stops the booking, so the old order still heads the list. The
  // same details with forced set are booked.
  expect(valueIn(await firstOrder(), 'order_no')).toBe('SO-10000')
  expect(finishTransaction.read(await finish(edited, details, true))).toMatchObject({ kind: 'booked', transaction: 'SO-10001' })
  const booked = await firstOrder()
  expect(['order_no', 'cust_name', 'amount'].map((name) => valueIn(booked, name))).toEqual([
    'SO-10001',
    'Épicerie Bélanger-Côté & Fils',
    '115600.00',
  ])
})

test.each([
  ['begun without a network gets the line that all begin with', false, ['90010', '11037']],
  ["has lost that line to its user doesn't get it again", true, ['11037']],
])('an order that %s', async (_, isBegunHere, items) => {
  const edited = editor('A')
  const [[header]] = (await open(edited)) as [[DetailRow]]
  set(header, { cust_code: 'C1008', order_date: '05-Jan-2027' })
  // Leaving form 1 makes the server note that this editor has been given the first lines. When
  // they are missing at the end, their user must have removed them. Without this request there is
  // no such note, and item 90010 is added in front.
  if (isBegunHere) await next(edited, write([header]))
  const line: DetailRow = { form: 2, domID: '2', attributes: {}, fields: new Map() }
  set(line, { item_code: '11037', quantity: '1' })
  const { transaction } = finishTransaction.read(await finish(edited, write([header, line]))) as Booked
  const [, lines] = await open(editor('E', `${transaction}:`))
  expect(lines!.map((one) => valueIn(one, 'item_code'))).toEqual(items)
})

test('a page with one row that was filled in without a network has that one alone', async () => {
  const report = { ...editor('A'), object: 'strg_meet_dcr_realtime_wiz' }
  const [[day]] = (await open(report)) as [[DetailRow]]
  // Unlike the order above, which gets its first line added, this report must keep the sent row
  // alone, though form 1 was never left through the server.
  const journey: DetailRow = { form: 2, domID: '1', attributes: {}, fields: new Map() }
  set(journey, { distance: '25' })
  const { transaction } = finishTransaction.read(await finish(report, write([day, journey]))) as Booked
  const [, journeys] = await open({ ...report, mode: 'E', keys: `${transaction}:` })
  expect(journeys!.map((one) => valueIn(one, 'distance'))).toEqual(['25'])
})

test.each<[string, EditedForm['mode'], string, string]>([
  ['item', 'E', '11020:', 'You have no right to change records of "Items and prices".'],
  ['day_report', 'A', '', 'You have no right to add records of "Day reports".'],
])('%s: a record of mode "%s" is refused to whoever lacks the right', async (name, mode, keys, description) => {
  // The details are empty, so the refusal can't come from what stands in a row.
  expect(objections(await finish({ ...editor(mode, keys), object: name }, ''))).toMatchObject([{ type: 'E', description }])
})

test('what belongs to a line follows it when the lines are numbered anew, and is refused without one', async () => {
  const edited = editor('E', `${valueIn(await firstOrder(), 'order_no')}:`)
  const [, [first, second]] = (await open(edited)) as [[DetailRow], [DetailRow, DetailRow]]
  // Belongs to a line through line_no, which holds the number of that line in form 2.
  const delivery = (line: string): DetailRow => {
    const row: DetailRow = { form: 3, domID: '1', attributes: {}, fields: new Map() }
    set(row, { [attributeNode]: '<attribute updateFlag="A"/>', line_no: line, delivered_on: '05-Jan-2027', delivered: '2' })
    return row
  }
  first.fields = new Map([[attributeNode, { value: '<attribute updateFlag="D"/>', attributes: {} }]])
  expect(objections(await finish(edited, write([first, delivery('1')])))).toMatchObject([
    { type: 'E', description: '"Deliveries": there is no "1" in "Lines".' },
  ])

  finishTransaction.read(await finish(edited, write([first, delivery('2')]), true))
  const now = await sendForText(recordData, { ...edited, domID: '1' })
  expect(valueIn(readDetails(now, 2)[0]!, 'item_code')).toBe(valueIn(second, 'item_code'))
  expect(readDetails(now, 3).map((row) => valueIn(row, 'line_no'))).toEqual(['1'])
})
