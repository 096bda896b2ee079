/*
 * Drives the feed list in a browser as its user would, by scrolling, tapping and telling it news,
 * and checks both the rows that `feed` holds and those that the page draws. The server's answers
 * are steered by faults that `letFail` queues, so these have to be queued before the step whose
 * request is to meet them. Answers arrive in their own time: what depends on one is polled, and a
 * plain `expect` stands where the result must be there at once. The tests share the session, the
 * page and the `opened` lists, which the hooks set up and clear for each of them.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { writeXml } from '../../../kit/texts/xml.ts'
import { enter, type Fault, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { offerPageFunctions } from '../../../start/functions/pageFunctions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { writeFeedFile, writeFeedRow } from '../../../wire/records/feedRows.ts'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { everything } from '../../../wire/search/feedSearch.ts'
import { tell } from '../../core/news.ts'
import { session } from '../../core/session.ts'
import type { FeedRecord } from './FeedRecord.ts'
import { ZynLinkContainer } from './ZynLinkContainer.ts'

offerPageFunctions()

/**
 * Locators look the page up anew whenever they are used, so one constant serves all tests.
 */
const rows = page.getByRole('row')
const again = page.getByRole('button', { name: 'Try again' })
const dialog = page.getByRole('alertdialog')
/**
 * Farther than any page here is long: the browser stops at the end.
 */
const toEnd = (): void => document.scrollingElement!.scrollTo(0, 1e9)

/** A record is booked, and its summary says the same as this row but for these fields. */
function book(object: string, key: string, row: FeedRecord, now: Record<string, string>): void {
  // `now` is spread last, so its fields win over those of the row.
  const fields = Object.fromEntries(row.fields.map(({ nodeName, textContent }) => [nodeName, textContent ?? '']))
  const summary = writeXml('Root', writeXml('Detail1', { ...fields, ...now }, { domID: '1' }))
  tell('transaction finished', { object, key, summary })
}
/** Until the list has asked for its rows anew. */
async function renewed({ rows }: ZynLinkContainer['feed'], news: () => void): Promise<void> {
  // A renewal keeps the record objects and gives them new `data`. So the first record of the array
  // taken before the news shows when the answer has been taken over, even if another row has come
  // to stand before it.
  const [{ data }] = rows as [FeedRecord]
  news()
  await expect.poll(() => rows[0]!.data !== data).toBe(true)
}

/**
 * Holds what a test has opened, so that it is left even when the test fails halfway.
 */
const opened: ZynLinkContainer[] = []
function open(name = 'sales_order', from?: ZynLinkContainer): ZynLinkContainer {
  const list = new ZynLinkContainer(from, { name, type: 'T', title: name, id: '' })
  opened.push(list)
  list.enter()
  return list
}

beforeEach(async () => {
  openStartPage()
  // The names under which answers are kept contain the user's ID, as in `downloadTagInfo`, so it
  // is set before any list opens.
  session.user.userID = 'DEMO'
  await startAfresh()
  await enter('DEMO')
})
afterEach(() => {
  // `splice(0)` empties the array while handing over its lists, so the next test doesn't leave
  // them a second time.
  for (const list of opened.splice(0)) list.leave()
})

test('rows come page by page as the user scrolls, and the page holds only those near the screen', async () => {
  const list = open()
  const { feed } = list
  await expect.poll(() => feed.rows.length).toBe(30)
  // Each page is awaited before the next scroll, because `askNext` begins nothing while a page is
  // on its way.
  for (const count of [60, 90, 120, 150, 180, 210]) {
    toEnd()
    await expect.poll(() => feed.rows.length).toBe(count)
  }
  expect(new Set(feed.rows.map(({ key }) => key)).size).toBe(210)
  // 210 rows have arrived, but fewer than 100 may have an element.
  await expect.poll(() => rows.elements().length).toBeLessThan(100)
  // Index 180 is the first row of the seventh page, the one that came last, so it is near the
  // screen and has an element.
  const next = feed.rows[180]!
  expect(feed.elementOf(next)?.id).toBe(next.key)
  expect(JSON.parse(feed.elementOf(next)?.getAttribute('feeddatajson') ?? '')).toMatchObject({ cust_name: next.data.cust_name })

  // Something else is opened, and "Back" finds the list where it was.
  document.scrollingElement!.scrollTop -= 3000
  // A page that has just come lies below a pane that catches a second tap.
  const nearTop = (): string | undefined => document.elementsFromPoint(200, 300).find((element) => element.matches('.row'))?.id
  await expect.poll(nearTop).toBeTruthy()
  const seen = nearTop()
  const other = open('item', list)
  await expect.poll(() => other.feed.rows.length).toBe(30)
  list.enter()
  // Not polled: the place has to be right as soon as the list is entered. The second look, 300 ms
  // later, catches rows that are drawn late and push the others away.
  expect(nearTop()).toBe(seen)
  await new Promise((done) => setTimeout(done, 300))
  expect(nearTop()).toBe(seen)
})

test('a page of rows that does not arrive is asked for again, and none is missing or doubled', async () => {
  const { feed } = open()
  await expect.poll(() => feed.rows.length).toBe(30)
  // The two tries fail at different steps: the first at the request for the list, the second at
  // the file with the rows, which is asked for only once the list request has succeeded.
  await letFail([
    { what: 'status 500', action: 'XML_DATA_HDR_LIST' },
    { what: 'lost answer', path: 'HeaderDataFiles' },
  ])
  toEnd()
  await again.click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('These rows need the network.')
  expect(feed.rows).toHaveLength(30)
  // No click this time: the event alone has to set the request going again.
  dispatchEvent(new Event('online'))
  // The server numbers its rows through all pages, so 1 to 60 in order proves that no row is
  // missing, doubled or out of place.
  await expect.poll(() => feed.rows.map(({ data }) => Number(data.domID))).toEqual(Array.from({ length: 60 }, (_, index) => index + 1))
})

test('a list whose last page is full ends all the same, and is still drawn by its style sheet', async () => {
  const { feed } = open()
  await expect.poll(() => feed.rows.length).toBe(30)
  // The markup as the style sheet of the first page makes it, to be compared at the end.
  const first = rows.first().element().innerHTML
  // It has counted others before, and is asked where they are.
  const left = writeFeedFile({ sheet: '', total: 30, rows: feed.rows.map(({ xml }) => xml) })
  // The request for a second page finds nothing. The list then asks again for the rows it has, and
  // is told that these 30 are all there are.
  await letFail([
    { what: 'text', action: 'XML_DATA_HDR_LIST', message: 'Failure' },
    { what: 'text', path: 'HeaderDataFiles', message: left },
  ])
  toEnd()
  await expect.element(page.getByText('End of the list')).toHaveTextContent('30')
  // Every row passes this test, so the same rows stay. The last file names no style sheet: if the
  // list had taken that over, the first row's markup would differ now.
  feed.filter('find', () => true)
  await expect.poll(() => rows.first().query()?.innerHTML).toBe(first)
})

test('a search brings all that match at once, and is remembered', async () => {
  const { feed } = open()
  await expect.element(rows.first()).toBeVisible()
  // Only requests made from here on are to be found below.
  performance.clearResourceTimings()
  await feed.viewData({ ...everything, text: 'Gasthof Drei Mohren' })
  const found = feed.rows.length
  // More than the 30 of a page, without any scrolling.
  expect(found).toBeGreaterThan(30)
  toEnd()
  await expect.element(page.getByText('End of the list')).toBeVisible()
  expect(feed.rows.length).toBe(found)
  const sent = (): URLSearchParams[] => performance.getEntriesByType('resource').map(({ name }) => new URL(name).searchParams)
  await expect.poll(() => sent().some((one) => one.get('SEARCH_STRING') === 'Gasthof Drei Mohren')).toBe(true)
})

test.each([
  ['customer', { what: 'error', action: 'OBJ_DETAILS', message: 'Customers are not open to you' }, 'Customers are not open to you'],
  ['sales_order', { what: 'refused', action: 'XML_DATA_HDR_LIST' }, 'The server has refused this.'],
  ['sales_order', { what: 'text', path: 'HeaderDataFiles', message: 'Stocktaking until 14:00' }, 'A data or application error occurred.'],
  ['sales_order', { what: 'lost answer', action: 'XML_DATA_HDR_LIST' }, 'These rows need the network.'],
] as [string, Fault, string][])('%s: when %o, the page says why it is empty, and tries again', async (name, fault, message) => {
  // Queued before the list opens, as opening it sends the first request. The fault is used up by
  // that one, so the second try brings the rows.
  await letFail(fault)
  const { feed } = open(name)
  await expect.element(page.getByRole('alert')).toHaveTextContent(message)
  await again.click()
  await expect.poll(() => feed.rows.length).toBe(30)
})

test('a list that was cut off by the end of the session goes on when the user comes back', async () => {
  session.sessionCheckBypassed = true // no login screen here
  await letFail({ what: 'session over', action: 'XML_DATA_HDR_LIST' })
  const list = open()
  await expect.element(again).toBeVisible()
  await enter('DEMO')
  // Entering the list once more is enough; "Try again" isn't clicked.
  list.enter()
  await expect.poll(() => list.feed.rows.length).toBe(30)
})

test('what is booked shows in the list: a changed record in its row, a new one on top, none of them twice', async () => {
  const { feed } = open()
  await expect.poll(() => feed.rows.length).toBe(30)
  const second = feed.rows[1]!
  // The object's name is written with other capitals than the list's own, and the customer's name
  // holds characters that XML has to escape. Neither may keep the news from its row.
  const bookOrder = (order_no: string): void => book('Sales_Order', order_no, second, { order_no, cust_name: 'Café <Ø>' })
  // The news gives the key without the ":" that follows each key field in a row. Taking away the
  // first is enough, as this key has a single field.
  bookOrder(second.key.replace(':', ''))
  await expect.element(rows.nth(1)).toHaveTextContent('Café <Ø>')
  // One that the server sends with its next page, too. Which fields are its key is known from the other rows alone.
  feed.details.formPKFields.clear()
  bookOrder('SO-09960')
  await expect.element(rows.first()).toHaveTextContent('SO-09960')
  toEnd()
  // 30 rows and the booked one make 31. The next page brings 30 more, one of which is the booked
  // one and is dropped: 60, not 61.
  await expect.poll(() => feed.rows.length).toBe(60)
  expect(new Set(feed.rows.map(({ key }) => key)).size).toBe(60)

  await feed.viewData({ ...everything, text: 'Gasthof Drei Mohren' })
  // Under a search the list can't tell whether the new record matches. It asks the server instead
  // of putting the record on top, and the key stays out.
  await renewed(feed, () => bookOrder('SO-20000'))
  expect(feed.rows.some(({ key }) => key === 'SO-20000:')).toBe(false)

  // What is booked at the second try comes without a summary, and some say little.
  for (const summary of ['', '<Root><Detail1 domID="1"><city>Lyon</city></Detail1></Root>'])
    await renewed(feed, () => tell('transaction finished', { object: 'sales_order', key: 'SO-20001', summary }))
})

test('what was empty in all rows, and is filled in now, shows in the list, too', async () => {
  // The row has no `city` at all, so the column first appears with the summary.
  const row = writeFeedRow('1', { domID: '1', keys: ['order_no'], fields: { order_no: 'SO-1' } })
  await letFail({ what: 'text', path: 'HeaderDataFiles', message: writeFeedFile({ sheet: '', total: 1, rows: [row] }) })
  open()
  await expect.element(rows.first()).toHaveTextContent('SO-1')
  const summary = writeXml('Root', writeXml('Detail1', { order_no: 'SO-1', city: 'Lyon' }, { domID: '1' }))
  tell('transaction finished', { object: 'sales_order', key: 'SO-1', summary })
  await expect.element(rows.first()).toHaveTextContent('Lyon')
})

test('after an edit each row stands for its own record, also where a key has a ":" of its own', async () => {
  const { feed } = open('ramp_time')
  await expect.poll(() => feed.rows.length).toBe(3)
  const keys = feed.rows.map(({ key }) => key)
  const bookLorry = (ramp_day: string, ramp_time: string, key: string, carrier: string): void =>
    book('ramp_time', key, feed.rows[0]!, { ramp_day, ramp_time, carrier })
  bookLorry('07-Jan-2027', '08:30', '07-Jan-2027:08:30', 'Lund')
  // The summary leaves both key fields empty, so the news' own key has to find the row. That key
  // is also how "07-Jan-2027:08:30" begins: a comparison of beginnings alone would change the
  // first row instead.
  bookLorry('', '', '07-Jan-2027:08', 'Moen')
  // The empty fields of the second booking must not have wiped out that row's key.
  expect(feed.rows.map(({ key }) => key)).toEqual(keys)
  expect(feed.rows.map(({ data }) => data.carrier)).toEqual(['Lund', 'Moen', expect.any(String)])
  bookLorry('08-Jan-2027', '09:15', '08-Jan-2027:09:15', 'Berg')
  // A new record stands first, and its key is written with a ":" after each field, also after a
  // time that has one inside.
  expect(feed.rows[0]!.key).toBe('08-Jan-2027:09:15:')
  // Which part of this key is the time, only the server knows.
  bookLorry('08-Jan-2027', '', '08-Jan-2027:11:45', 'Holm')
  // The server's answer holds neither of the new bookings, so the list comes back to the three
  // rows it began with.
  await expect.poll(() => feed.rows.map(({ key }) => key)).toEqual(keys)
})

test('a record that somebody else enters meanwhile doubles no row', async () => {
  const { feed } = open()
  await expect.poll(() => feed.rows.length).toBe(30)
  const next = writeFeedRow('1', { domID: '32', keys: ['order_no'], fields: { order_no: 'SO-1' } })
  // The page begins with the last row that is already here, as happens when a record entered
  // elsewhere moves the others down by one. `#without` drops it, which leaves 30 + 1 = 31. The
  // file gives no total, so a page this short is the last.
  await letFail({ what: 'text', path: 'HeaderDataFiles', message: writeFeedFile({ sheet: '', rows: [feed.rows.at(-1)!.xml, next] }) })
  toEnd()
  await expect.element(page.getByText('End of the list')).toHaveTextContent('31')
})

test('records that have moved up to the rows that are here are seen, also where no page follows any more', async () => {
  const orders = Array.from({ length: 35 }, (_, index) => `SO-${index + 1}`)
  // `after` is how many requests for such a file go by first: 0 meets the first, 1 the second.
  const answer = (after: number, keys: string[], total = keys.length): Fault => {
    const rows = keys.map((order_no, index) => writeFeedRow('1', { domID: String(index), keys: ['order_no'], fields: { order_no } }))
    return { what: 'text', path: 'HeaderDataFiles', after, message: writeFeedFile({ sheet: '', total, rows }) }
  }
  // SO-1 to SO-6 are deleted, which leaves 29. The rest have moved up, so nothing is found where
  // the second page would begin. Asked anew, the server gives all 29: six rows go, and SO-31 to
  // SO-35 come.
  const left = orders.slice(6)
  // SO-35 has moved to the front. The second page is then SO-30 to SO-34, of which SO-30 is here
  // already, so the list would end with 34 of 35. Only asking for all rows again brings SO-35 to
  // light.
  const moved = ['SO-35', ...orders.slice(0, -1)]
  const cases: [string[], Fault[]][] = [
    [left, [{ what: 'text', action: 'XML_DATA_HDR_LIST', after: 1, message: 'Failure' }, answer(1, left)]],
    [moved, [answer(1, moved.slice(30), 35), answer(2, moved)]],
  ]
  for (const [now, next] of cases) {
    await letFail([answer(0, orders.slice(0, 30), 35), ...next])
    const { feed } = open()
    // Scrolls on every poll, so that the list goes on asking until it has what is expected.
    const keys = (): unknown[] => {
      toEnd()
      return feed.rows.map(({ data }) => data.order_no)
    }
    await expect.poll(keys).toEqual(now)
  }
})

test('what has become of a row far down is seen, also where the server gives one page at a time', async () => {
  const { feed } = open()
  await expect.poll(() => feed.rows.length).toBe(30)
  toEnd()
  await expect.poll(() => feed.rows.length).toBe(60)
  // Index 44 lies in the second page, beyond what the first answer can tell.
  const now = feed.rows.map(({ xml }, index) => (index === 44 ? xml.replace(/<city>.*<\/city>/, '<city>Lyon</city>') : xml))
  const give = (after: number, rows: string[]): Fault => {
    return { what: 'text', path: 'HeaderDataFiles', after, message: writeFeedFile({ sheet: '', total: 10_000, rows }) }
  }
  // Either answer holds 30 rows where 60 are here. With a total of 10,000, `#isPart` takes the
  // first for a part, so rows 31 to 60 don't count as deleted while the second is still to come.
  await letFail([give(0, now.slice(0, 30)), give(1, now.slice(30))])
  await feed.renew([feed.rows[44]!])
  expect([feed.rows[44]!.data.city, feed.rows.length]).toEqual(['Lyon', 60])
})

test('where the server refuses to say what has become of rows, their user keeps his place and may ask again', async () => {
  const { feed } = open()
  await expect.poll(() => feed.rows.length).toBe(30)
  const { rows: before } = feed
  // Changes the row here only; the server still has the old status.
  await feed.update(before[0]!, { status: 'X' })
  await letFail({ what: 'status 500', action: 'XML_DATA_HDR_LIST' })
  toEnd()
  await again.click()
  await expect.poll(() => feed.rows.length).toBe(60)
  // The record is the same object as before, while its data has come from the server again: the
  // "X" is gone.
  expect([feed.rows[0] === before[0], feed.rows[0]!.data.status === 'X']).toEqual([true, false])
})

test('a record that takes the place of the only one is seen; of several that are booked one after another each stays, however late an answer is', async () => {
  const answer = (...orders: string[]): Fault => {
    const rows = orders.map((order_no) => writeFeedRow('1', { domID: order_no, keys: ['order_no'], fields: { order_no } }))
    return { what: 'text', path: 'HeaderDataFiles', message: writeFeedFile({ sheet: '', rows }) }
  }
  await letFail(answer('SO-1'))
  const { feed } = open()
  await expect.element(rows).toHaveTextContent('SO-1')
  // The old row and the new have no key in common, so nothing tells where the new one belongs but
  // the empty list itself.
  await letFail(answer('SO-2'))
  await feed.reload()
  await expect.element(rows).toHaveTextContent('SO-2')
  const late = { what: 'late', path: 'HeaderDataFiles', ms: 300 } as const
  // Two reloads run at once, and the answer to the first is held back by 300 ms. It doesn't know
  // SO-4 yet: taken over after the second, it would remove that row again.
  await letFail([late, answer('SO-3', 'SO-2'), { ...answer('SO-4', 'SO-3', 'SO-2'), after: 1 }])
  await Promise.all([feed.reload(), feed.reload()])
  expect(feed.rows.map(({ key }) => key).join('')).toBe('SO-4:SO-3:SO-2:')
})

test('what is done with a record elsewhere shows when the user comes back', async () => {
  const list = open()
  const { feed } = list
  await expect.poll(() => feed.rows.length).toBe(30)
  const keys = feed.rows[0]!.key
  open('item', list)
  tell('records changed', { object: 'sales_order', keys, column: 'status', value: 'X' })
  // Column and value are in the news, so the row changes at once, without a request.
  expect(feed.rows[0]!.data.status).toBe('X')
  // Deleted, perhaps: the server knows.
  tell('records changed', { object: 'sales_order', keys })
  // Without a column only the server can tell. It never had the "X", so the stored status comes
  // back.
  await expect.poll(() => feed.rows[0]?.data.status).not.toBe('X')
  // Nobody knows whether there is a new one: no answer came.
  await renewed(feed, () => tell('records changed', { object: 'sales_order', keys: '' }))
})

test('what is done with an order shows in all of its lines', async () => {
  // Both lines have the key "SO-1:", and only `item` tells them apart.
  const lines = ['Apples', 'Pears'].map((item, index) =>
    writeFeedRow('2', { domID: String(index + 1), keys: ['order_no'], fields: { order_no: 'SO-1', item, status: 'D' } }),
  )
  const list = open()
  await expect.poll(() => list.feed.rows.length).toBe(30)
  // Rows are read by the form that the object names at that moment, so it is changed before
  // `viewData` asks for them.
  list.feed.details.object.feedForm = '2'
  await letFail({ what: 'text', path: 'HeaderDataFiles', message: writeFeedFile({ sheet: '', rows: lines }) })
  await list.feed.viewData()
  open('item', list)
  tell('records changed', { object: 'sales_order', keys: 'SO-1:', column: 'status', value: 'C' })
  await expect.poll(() => list.feed.rows.map(({ data }) => data.status)).toEqual(['C', 'C'])
})

test('an object without records says so', async () => {
  const none = { what: 'text', action: 'XML_DATA_HDR_LIST', message: 'Failure' } as const
  await letFail(none)
  const list = open()
  await expect.element(dialog).toHaveTextContent('No data found.')
  await dialog.getByText('OK').click()
  await expect.element(page.getByText('No data found.')).toBeVisible()

  // Not over the page to which the user has gone on.
  const other = open('item', list)
  // The other list is in front before the empty answer comes, and `viewData` is awaited, so the
  // look for a dialog isn't too early.
  await expect.poll(() => other.feed.rows.length).toBe(30)
  await letFail(none)
  await list.feed.viewData()
  expect(dialog.query()).toBeNull()
})

test('a tap on a row is for its own record, whatever its style sheet calls; other calls and links stay, and keys reach them', async () => {
  // With the order "A','B" this call becomes `getRowWisePkValue('A','B:')`, two arguments instead
  // of one key. The tap must therefore find its record by the row itself and not by what the sheet
  // has written.
  const row = `<div class="row" onclick="getRowWisePkValue('{order_no}:')"><b><xsl:value-of select="order_no"/></b><a href="#" onclick="inAppBrow('/')">Map</a></div>`
  const sheet = `<xsl:stylesheet version="1.0" xmlns:xsl="http://www.w3.org/1999/XSL/Transform"><xsl:template match="/">
    <xsl:for-each select="Root/Detail1">${row}</xsl:for-each></xsl:template></xsl:stylesheet>`
  const written = ["A','B", 'A'].map((order_no, index) =>
    writeFeedRow('1', { domID: String(index), keys: ['order_no'], fields: { order_no } }),
  )
  await letFail([
    { what: 'text', path: 'HeaderDataFiles', message: writeFeedFile({ sheet: '/vetra/own.xsl', rows: written }) },
    { what: 'text', path: 'own.xsl', message: sheet },
  ])
  open()
  const [first, second] = [rows.nth(0).getByRole('gridcell'), rows.nth(1).getByRole('gridcell')]
  await first.getByText("A','B").click()
  await expect.element(first).toHaveAttribute('aria-selected', 'true')
  expect(second.element().ariaSelected).toBe('false')
  // The arrow moves the list's one tab stop to the second row. Only the links of that row can be
  // reached by Tab, so the next stop is its "Map" and not the first row's.
  await userEvent.keyboard('{ArrowDown}{Tab}')
  expect(document.activeElement).toBe(second.getByText('Map').element())
  expect(document.activeElement?.getAttribute('onclick')).toBe("inAppBrow('/')")
})

test('without a style sheet the client draws the rows, whatever is in them', async () => {
  const write = (domID: string, fields: Record<string, string>, keys = ['order_no']): string => writeFeedRow('1', { domID, keys, fields })
  // Values with a quote and with tags, an empty field, a row without a key, one whose XML is
  // broken and one without a `domID`.
  const message = writeFeedFile({
    sheet: '',
    rows: [
      write('1', {
        order_no: "O'Brien",
        cust_name: '<b>Smørrebrød</b>',
        city: '',
        terms: '9 days',
        price_list: 'R',
        shipping: 'L',
        status: 'D',
      }),
      write('2', { cust_name: 'No key' }, []),
      '<Detail1 domID="3"><broken></Detail1>',
      '<Detail1><order_no>4</order_no></Detail1>',
    ],
  })
  await letFail({ what: 'text', path: 'HeaderDataFiles', message })
  open()
  const [first, ...others] = [rows.nth(0), rows.nth(1), rows.nth(2)]
  await expect.element(first!).toHaveTextContent('<b>Smørrebrød</b>')
  // The first few columns, with words in place of codes
  await expect
    .element(first!)
    .toHaveTextContent("Order O'Brien · Payment terms 9 days · Price list Retail 2027 · Shipping Own lorry, cooled")
  // Its status has a value, too, but lies beyond the few columns that are drawn. The empty city
  // takes up no place among them.
  expect(first!.element().textContent).not.toContain('Status')
  expect(others.map((one) => one.query() !== null)).toEqual([true, true])
  // Four rows are sent and three drawn: `#read` keeps only those that pass `hasId`.
  expect(rows.elements()).toHaveLength(3)
  await first!.getByRole('gridcell').click()
  await expect.element(first!.getByRole('gridcell')).toHaveClass('selected-feed')
})
