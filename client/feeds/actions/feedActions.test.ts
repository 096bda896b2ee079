/*
 * Tests what a user does with chosen rows of a feed, in a browser and against a simulated server.
 * Before each test a new list of sales orders is entered and waited for; `choose` then selects
 * rows by their status, and the tests press buttons and look at dialogs, row data and the calls
 * sent. `letFail` prepares the next answers, so it has to come before the click that asks for
 * them. The same goes for `followActions`, which sees only what is sent after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { send } from '../../../standin/server/send.ts'
import { offerPageFunctions } from '../../../start/functions/pageFunctions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { writeFeedFile, writeFeedRow } from '../../../wire/records/feedRows.ts'
import { rowServiceHandler, writeChangedColumn } from '../../../wire/records/serviceHandler.ts'
import { everything } from '../../../wire/search/feedSearch.ts'
import { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { tell } from '../../core/news.ts'
import { addScreens } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { ZynLinkContainer } from '../list/ZynLinkContainer.ts'

offerPageFunctions()

const dialog = page.getByRole('alertdialog')
/**
 * Exact, or "Confirm" would also match the "Yes, Confirm" of a dialog.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
let list: ZynLinkContainer

/** Chooses the first rows with these states, one after another. */
function choose(...states: string[]): (typeof list.feed.rows)[number][] {
  // A state that is named again means its next row. In `choose('D', 'S', 'D')` one D stands before
  // the last, so that one takes the second draft.
  const chosen = states.map(
    (state, index) =>
      list.feed.rows.filter(({ data }) => data.status === state)[states.slice(0, index).filter((one) => one === state).length]!,
  )
  const elements = chosen.map((row) => list.feed.elementOf(row)!)
  // The context menu starts the gathering, and the clicks after it add rows. A plain click without
  // it would move the choice from one row to the other.
  elements[0]?.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true, cancelable: true }))
  for (const element of elements.slice(1)) element.click()
  return chosen
}
/** What actions ask of the server from now on, whatever else the list needs. */
function followActions(): () => URLSearchParams[] {
  // The spy lets the calls through; it only records them.
  const asked = vi.spyOn(globalThis, 'fetch')
  const addresses = (): URL[] => asked.mock.calls.map(([address]) => new URL(String(address), location.href))
  // Reads the recorded calls each time it is called, so one function serves before and after a
  // step.
  return () => addresses().flatMap(({ pathname, searchParams }) => (pathname.includes('ServiceHandler') ? searchParams : []))
}
const statesOf = (rows: { data: Readonly<Record<string, string>> }[]) => rows.map(({ data }) => data.status)

beforeEach(async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  await startAfresh()
  await enter('DEMO')
  list = new ZynLinkContainer(undefined, { name: 'sales_order', type: 'T', title: 'Sales orders', id: '' })
  list.enter()
  // The tests count on this first load of 30 rows.
  await expect.poll(() => list.feed.rows.length).toBe(30)
  // The rows below the window follow, and the words.
  await expect.poll(() => list.feed.elementOf(list.feed.rows[20]!) && list.feed.layout.columns.size).toBeTruthy()
})
afterEach(() => {
  // Otherwise the spy on `fetch` would carry its calls into the next test.
  vi.restoreAllMocks()
  list.leave()
})

test('an action runs once for each chosen row; a refusal is told and changes nothing', async () => {
  const asked = followActions()
  const rows = choose('D', 'S', 'D')
  const confirm = button('Confirm').element() as HTMLElement
  confirm.click()
  // The second click comes before the first action can have ended. Three calls for three rows, not
  // six, show that it starts nothing.
  confirm.click()
  await expect.element(dialog).toHaveTextContent(`${rows[1]?.data.order_no} can't be confirmed any more.`)
  await expect.element(dialog).toHaveTextContent('Done: 2 / 3')
  // The row with status S is the one refused; the draft after it is confirmed all the same.
  expect([statesOf(rows), asked().length]).toEqual([['C', 'S', 'C'], 3])
  await dialog.getByRole('button').click()
  await expect.poll(() => list.feed.elementOf(rows[0]!)?.textContent).toContain('Confirmed')
  // The choice outlasts the action, the refused row included.
  await expect.element(page.getByRole('button', { name: 'Clear the selection' })).toHaveTextContent('3')
})

test('by keys the list is one stop: arrows move in it, Shift gathers rows, and the next Tab leads to what can be done', async () => {
  const { feed } = list
  // Gives -1 while the focus is outside the rows.
  const focused = () => feed.rows.findIndex((row) => feed.elementOf(row) === document.activeElement)
  ;(page.getByTitle('Smart Filter').element() as HTMLElement).focus()
  // Tab enters at row 0, two arrows lead to row 2, and Enter chooses it.
  await userEvent.keyboard('{Tab}{ArrowDown}{ArrowDown}{Enter}')
  expect([focused(), feed.elementOf(feed.rows[2]!)?.ariaSelected]).toEqual([2, 'true'])
  // The arrow moves to row 1 without touching the choice; Space with Shift then adds that row to
  // row 2.
  await userEvent.keyboard('{ArrowUp}{Shift>} {/Shift}')
  await expect.element(page.getByRole('status').first()).toHaveTextContent('Chosen: 2')
  await userEvent.keyboard('{End}')
  // Reaching the last of 30 rows loads the next 30, and the focus must stay on row 29 meanwhile.
  await expect.poll(() => [feed.rows.length, focused()]).toEqual([60, 29])
  await userEvent.keyboard('{Tab}')
  expect(document.activeElement?.ariaLabel).toBe('Clear the selection: 2')
  // Back to the row where the user was; without a choice the button that ended it is gone.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}')
  expect(focused()).toBe(29)
  await userEvent.keyboard('{Tab}{Enter}')
  // The focus goes to row 1, the one gathered last, and not to row 29, from which Tab had led to
  // the button.
  expect([page.getByRole('status').first().element().textContent, focused()]).toEqual(['', 1])
})

test('coming back from a new record ends the choice; what the phone has sent by itself meanwhile does not', async () => {
  class Entry extends WallToWallPanel {
    /**
     * Lets one class stand for both cases: "Order" is an existing record, "New order" a new one.
     */
    override get isNew(): boolean {
      return this.title === 'New order'
    }
    protected draw(): null {
      return null
    }
  }
  const chosen = page.getByRole('button', { name: 'Clear the selection' })
  choose('D')
  new Entry('Order', list).enter()
  // Reported while the list isn't the page in front, and for the same object; the choice of one
  // row has to survive it.
  tell('transaction finished', { object: 'sales_order', key: 'SO-1', summary: '<Root><Detail1 domID="1"/></Root>' })
  list.enter()
  await expect.element(chosen).toHaveTextContent('1')
  new Entry('New order', list).enter()
  list.enter()
  expect(chosen.query()).toBeNull()
})

test('what destroys is asked about first, by name, and in words', async () => {
  const { details } = list.feed
  // Sets how a record is named in the question. The status D must come out as "Draft" there.
  details.getFormDetails(1)!.dispMetadata = '<b>{cust_name}</b>, {status}'
  // Also where the server doesn't want it: "Cancel" is where one looks for the way out.
  details.getActionInfoBeans(1).find(({ title }) => title === 'Cancel')!.confirmationReq = ''
  const [row] = choose('D')
  await button('More actions').click()
  await button('Cancel').click()
  await expect.element(dialog).toHaveTextContent(`${row!.data.cust_name}, Draft`)
  await dialog.getByText('Go back').click()
  // Going back must leave the record as it was; only the second round, with a yes, sets it to X.
  expect(row!.data.status).toBe('D')
  await button('More actions').click()
  await button('Cancel').click()
  await dialog.getByText('Yes, Cancel').click()
  await expect.poll(() => row!.data.status).toBe('X')
})

test('of the lines that share the key of their order the one is chosen that was tapped', async () => {
  // Both lines get the key SO-1 and differ only in `domID` and customer.
  const lines = ['Apples', 'Pears'].map((cust_name, index) =>
    writeFeedRow('1', { domID: String(index + 1), keys: ['order_no'], fields: { order_no: 'SO-1', cust_name } }),
  )
  // Not a failure here: the prepared text simply becomes the answer to the next request for the
  // list.
  await letFail({ what: 'text', path: 'HeaderDataFiles', message: writeFeedFile({ sheet: '', rows: lines }) })
  await list.feed.viewData()
  const [first, second] = list.feed.rows.map((row) => list.feed.elementOf(row)!)
  for (const [tapped, name] of [
    [first!, 'Apples'],
    [second!, 'Pears'],
  ] as const) {
    tapped.click()
    // If rows were told apart by their key, a tap on one would mark both.
    expect([first!.ariaSelected, second!.ariaSelected]).toEqual([String(tapped === first), String(tapped === second)])
    await button('More actions').click()
    await button('Cancel').click()
    await expect.element(dialog).toHaveTextContent(name)
    // Nothing may be cancelled in the first round, as the second needs both lines unchanged.
    await dialog.getByText('Go back').click()
  }
})

test('where the server does not say what has become of records, it is asked, and the list stays where it is', async () => {
  const { feed } = list
  // The first draft will be missing from the new list, and the first confirmed order will come
  // back with another status.
  const [gone, closed] = choose('D', 'C')
  const others = feed.rows.filter((row) => row !== gone)
  const copy = writeFeedRow('1', { domID: '1', keys: ['order_no'], fields: { order_no: 'SO-20000', status: 'D' } })
  // Takes the rows as they are and changes just the status of `closed` to L.
  const now = others.map(({ xml }, index) => (others[index] === closed ? xml.replace(/<status>.*<\/status>/, '<status>L</status>') : xml))
  // An empty root says nothing of what changed, once for each of the two chosen rows. The list
  // that is asked for next lacks `gone` and has a new row at index 2.
  await letFail([
    { what: 'text', path: 'ServiceHandler', message: '<Root/>', times: 2 },
    { what: 'text', path: 'HeaderDataFiles', message: writeFeedFile({ sheet: '', total: 9999, rows: now.toSpliced(2, 0, copy) }) },
  ])
  await button('Confirm').click()
  await expect.element(dialog).toHaveTextContent('Done.')
  await dialog.getByRole('button').click()
  await expect.poll(() => feed.rows[2]!.key).toBe('SO-20000:')
  // Without the new row, exactly the former rows remain, in their order.
  expect(feed.rows.toSpliced(2, 1)).toEqual(others)
  await expect.poll(() => feed.elementOf(feed.rows[2]!)?.textContent).toContain('SO-20000')
  // Read from the row object held since the start: it has to be updated in place, not replaced by
  // another.
  expect([closed!.data.status, feed.elementOf(gone!)]).toEqual(['L', undefined])
  await expect.element(page.getByText('Records')).toHaveTextContent('9,999')
  // The rows that follow have moved up by one.
  document.scrollingElement!.scrollTo(0, 1e9)
  // One row went and one came, so there are 30 before the scroll. The next load brings the list to
  // 59, and the last `domID` must agree with that count.
  await expect.poll(() => feed.rows.length).toBe(59)
  expect(feed.rows.at(-1)!.data.domID).toBe('59')
})

test('no draft is passed over because others before it are drafts no more, whoever has confirmed them', async () => {
  const { feed } = list
  // The query needs the column's physical name, which the search fields give for the logical one.
  const { physicalName } = feed.details.search!.fields.find(({ logicalName }) => logicalName === 'status')!
  const open = async (): Promise<number> => {
    await feed.viewData({ ...everything, query: ` ${physicalName} = 'D' ` })
    await expect.poll(() => feed.elementOf(feed.rows[0]!)).toBeTruthy()
    // Drops the label and the separators: "9,999" becomes 9999.
    return Number(page.getByText('Records').element().textContent?.replace(/\D/g, ''))
  }
  const drafts = await open()
  choose('D', 'D', 'D')
  await button('Confirm').click()
  await expect.poll(() => statesOf(feed.rows.slice(0, 3))).toEqual(['C', 'C', 'C'])
  await feed.viewNextIterationalData()
  // With three drafts fewer, the later ones move up by three on the server. Asking from row 30 on
  // would miss three of them; the exact count shows that none is missing, and the set that the
  // confirmed rows are gone.
  expect([feed.rows.length, new Set(statesOf([...feed.rows]))]).toEqual([drafts - 3, new Set(['D'])])

  expect(await open()).toBe(drafts - 3)
  const [{ key: keys, keyNames }] = feed.rows as [(typeof feed.rows)[0]]
  const action = feed.details.getActionInfoBeans(1).find(({ title }) => title === 'Confirm')!
  choose('D', 'D')
  // Sent past the list, as if someone else had confirmed the first draft, so the list can't know
  // of it yet.
  await send(rowServiceHandler, { object: 'sales_order', action, handler: '2', keyNames, keys, forced: false })
  const before = feed.rows.length
  await feed.viewNextIterationalData()
  expect(feed.rows.length).toBeGreaterThan(before)
  // One draft fewer than the three before, and the row that led the list is no longer at its head.
  await expect.poll(() => [feed.rows.length, feed.rows[0]!.key === keys]).toEqual([drafts - 4, false])
  // Who has gathered rows needn't begin anew because one of them has gone.
  await expect.element(page.getByRole('button', { name: 'Clear the selection' })).toHaveTextContent('1')
})

test('an action that sets what the rows do not show ends with a word', async () => {
  const [row] = choose('D')
  await letFail({ what: 'text', path: 'ServiceHandler', message: writeChangedColumn({ column: 'approved', value: 'Y' }) })
  await button('Confirm').click()
  await expect.element(dialog).toHaveTextContent('Done.')
  await dialog.getByRole('button').click()
  // The column is written into the row's data although no row shows it, and the status stays D
  // because the answer didn't name it.
  expect(row!.data).toMatchObject({ approved: 'Y', status: 'D' })
})

test('after a lost answer nothing is sent again, the rest is named, and the list asks what was done as soon as it can', async () => {
  const asked = followActions()
  const rows = choose('D', 'D')
  const renewed = vi.spyOn(list.feed, 'renew')
  // The second entry also loses the answer to the list's own renewal, so the client can't find out
  // at once what was done.
  await letFail([
    { what: 'lost answer', path: 'ServiceHandler' },
    { what: 'lost answer', action: 'XML_DATA_HDR_LIST' },
  ])
  await button('Confirm').click()
  await expect.element(dialog).toHaveTextContent('it may have been done all the same')
  await expect.element(dialog).toHaveTextContent(`Not tried: ${rows[1]?.data.order_no}`)
  // Only the first row was sent. Both still read D, since the client doesn't assume an outcome it
  // hasn't heard.
  expect([asked().length, statesOf(rows)]).toEqual([1, ['D', 'D']])
  await dialog.getByRole('button').click()
  // Waits until the failed renewal has ended, so that the change below can only come from the one
  // that "online" sets off.
  await vi.waitUntil(() => renewed.mock.settledResults[0]?.type === 'fulfilled')
  // A renewal that fails must not empty the list.
  expect(list.feed.rows).toHaveLength(30)
  dispatchEvent(new Event('online'))
  // The server had confirmed the first order though its answer was lost; the second was never
  // sent.
  await expect.poll(() => statesOf(rows)).toEqual(['C', 'D'])
})

test("a warning is the user's to judge: with his yes the same call goes out again, without it nothing happens", async () => {
  const asked = followActions()
  const rows = choose('D', 'D')
  // Warnings meet the first and the third call. The second is the first row again, this time with
  // the user's yes, and goes through.
  await letFail([0, 2].map((after) => ({ what: 'warning', path: 'ServiceHandler', after })))
  await button('Confirm').click()
  await expect.element(dialog).toHaveTextContent(`${rows[0]?.data.order_no}`)
  await expect.element(dialog).toHaveTextContent('The customer has an open order for the same goods.')
  await dialog.getByText('Continue', { exact: true }).click()
  await expect.element(dialog).toHaveTextContent(`${rows[1]?.data.order_no}`)
  await dialog.getByText('Check', { exact: true }).click()
  await expect.poll(() => statesOf(rows)).toEqual(['C', 'D'])
  // One entry for each call: the first row, the same row forced, and the second row, which is not
  // sent again after "Check".
  const forced = asked().map((sent) => sent.get('CHG_STR')?.match(/forcedSave><!\[CDATA\[(\w+)/)?.[1])
  expect(forced).toEqual(['false', 'true', 'false'])
})

test('on a dead network the user needs no patience, and is told that the action may have been done', async () => {
  const rows = choose('D', 'D')
  await letFail({ what: 'no answer', path: 'ServiceHandler' })
  const asked = followActions()
  // Only these two are faked, so that the wait can be skipped while everything else runs as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  ;(button('Confirm').element() as HTMLElement).click()
  // Time moves in small steps until the call is out; only then do the 15 seconds of waiting count
  // for it.
  while (!asked().length) await vi.advanceTimersByTimeAsync(10)
  await vi.advanceTimersByTimeAsync(15_000)
  // Needed before the dialog is looked for, since those checks poll by time themselves.
  vi.useRealTimers()
  await button("Don't wait").click()
  await expect.element(dialog).toHaveTextContent('it may have been done all the same')
  await expect.element(dialog).toHaveTextContent(`Not tried: ${rows[1]?.data.order_no}`)
  await dialog.getByRole('button').click()
})

test('the search shows the rows that hold the words, and none that are out of sight stay chosen', async () => {
  const wanted = list.feed.rows[4]!
  list.feed.elementOf(list.feed.rows[0]!)?.click()
  await button('Find').click()
  await page.getByRole('textbox', { name: 'Find in this list' }).fill(wanted.data.order_no!.toLowerCase())
  await expect.poll(() => page.getByRole('row').elements().length).toBe(1)
  // The row that was found bears the class of a selected row, yet it isn't chosen: there is no
  // Confirm button, and row 0, now hidden, is no longer chosen either.
  expect(list.feed.elementOf(wanted)?.classList.contains('selected-deatilFeed')).toBe(true)
  expect(button('Confirm').query()).toBeNull()
  // What is kept as "D" and "5656.95" reads otherwise, and no row says what its columns are called.
  const drafts = list.feed.rows.filter(({ data }) => data.status === 'D')
  // The search goes by what a row shows: the word for the status, then the amount with its
  // separators, which fits one draft only. The name of a column finds nothing.
  for (const [words, count] of [
    ['draft', drafts.length],
    [`draft ${Number(drafts[0]!.data.amount).toLocaleString('en', { minimumFractionDigits: 2 })}`, 1],
    ['amount', 0],
  ] as const) {
    await page.getByRole('textbox', { name: 'Find in this list' }).fill(words)
    await expect.poll(() => list.feed.shown.length).toBe(count)
  }
  await button('End the search').click()
  await expect.poll(() => page.getByRole('row').elements().length).toBeGreaterThan(10)
})

test('records that a search hides stay chosen; before an action or a tag reaches them, their user reads how many there are', async () => {
  const rows = choose('D', 'D')
  // Set on the feed itself, without the search box, so one of the two chosen rows is hidden while
  // both stay chosen.
  list.feed.filter('find', (row) => row === rows[0])
  await expect.element(page.getByText('Records')).toHaveTextContent('1 of 30')
  await button('Confirm').click()
  await expect.element(dialog).toHaveTextContent('Out of sight now: 1')
  await dialog.getByText('Go back').click()
  await button('More actions').click()
  await button('Tag').click()
  // Tagging counts all chosen records, the hidden one included.
  await expect.element(dialog).toHaveTextContent('Tag 2 records?')
  await dialog.getByText('Go back').click()
  expect(statesOf(rows)).toEqual(['D', 'D'])
  await button('Confirm').click()
  await dialog.getByText('Yes, Confirm').click()
  // With the user's yes the action reaches the hidden row as well.
  await expect.poll(() => statesOf(rows)).toEqual(['C', 'C'])
})

test('records open in the order in which they were chosen, once there is an editor', async () => {
  const opened: string[] = []
  // Notes the mode and keys of each record in the order of the calls.
  const open = (_: unknown, { mode, keys }: { mode: string; keys?: string }) => void opened.push(`${mode} ${keys}`)
  addScreens({ editor: async () => ({ open }) })
  // An S before a D, so the order of choosing is what the result is compared with.
  const rows = choose('S', 'D')
  await button('More actions').click()
  await button('View').click()
  await expect.poll(() => opened).toEqual(rows.map(({ key }) => `V ${key}`))
})
