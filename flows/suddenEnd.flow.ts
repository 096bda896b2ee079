/*
 * Kills the browser while it saves or sends, and checks that entries the user was told about are
 * neither lost nor booked twice. The phone fixture starts browsers on a profile directory that
 * outlives the kill, so the next start goes on from what had reached the disk. What arrived is
 * read through a separate request context, which needs no browser. Two tests strike at a set point
 * of one order, the last one at moments drawn from a seed.
 */
import {
  type APIRequestContext,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  expect,
  type Page,
  test as standard,
} from 'playwright/test'
import { arrivals, letFail } from '../standin/server/instructions.ts'
import { chance } from '../standin/server/records/chance.ts'
import { button, chooseWork, enterInto, message, openOrders, savePassword, signIn } from './goToWork.ts'
import { cutNetwork, enterOrder, kept } from './waitingOrders.ts'

/**
 * Decides, together with the round, when the browser ends; the last test names it when it fails.
 */
const seed = 6
/** In every other one the browser ends while it saves, in the others while it sends. */
const rounds = 12

/** As when the phone's battery is taken out: nothing is written any more. */
async function endSuddenly(context: BrowserContext): Promise<void> {
  // Process details are given on a session with the browser itself, not on one with a page.
  const control = await context.browser()!.newBrowserCDPSession()
  const { processInfo } = await control.send('SystemInfo.getProcessInfo')
  // Listened for before the kill, so that the event cannot slip by. SIGKILL cannot be caught,
  // hence the browser gets no chance to tidy up or write anything more.
  const gone = new Promise((done) => context.once('close', done))
  process.kill(processInfo.find(({ type }) => type === 'browser')!.id, 'SIGKILL')
  await gone
}

interface Phone {
  /** Asks the server about this phone, also while that is off. */
  server: APIRequestContext
  /** The phone keeps what was on its disk. */
  start(): Promise<[BrowserContext, Page]>
}

const test = standard.extend<{ phone: Phone }>({
  phone: async ({ baseURL, launchOptions, playwright, viewport }, use, info) => {
    const options: BrowserContextOptions = { baseURL, viewport, hasTouch: true, isMobile: true }
    const server = await playwright.request.newContext({ baseURL })
    // Asked for the sake of the cookies that come with the answer: start hands them to the
    // browser, so that it and this context count as one phone.
    await arrivals(server)
    const { cookies } = await server.storageState()

    const start = async (): Promise<[BrowserContext, Page]> => {
      // The path stays the same throughout a test, so a later start opens the profile of the
      // browser that was killed.
      const context = await chromium.launchPersistentContext(info.outputPath('profile'), { ...launchOptions, ...options })
      // The server knows the phone again, although the browser had no time to keep that.
      await context.addCookies(cookies)
      // A persistent context normally opens with a page; one is made here only if the list is
      // empty.
      const [page = await context.newPage()] = context.pages()
      page.setDefaultTimeout(20_000)
      await page.goto('/')
      // The browser had time to keep the connection, or not.
      const form = page.getByLabel('User Id')
      const menu = page.getByText('Favourite', { exact: true })
      await form.or(menu).first().waitFor()
      // isVisible answers at once without waiting, so it may be asked only after the form or the
      // menu has appeared.
      if (await form.isVisible()) {
        await signIn(page)
        await message(page).or(page.getByText('Sales Force Automation')).first().waitFor()
        if (await message(page).isVisible()) await savePassword(page)
        await chooseWork(page)
      }
      return [context, page]
    }
    await use({ server, start })
  },
})

async function enterVisit(page: Page, result: string): Promise<void> {
  await button(page, 'New visit').tap()
  await enterInto(page, 'Customer', 'C1008')
  await enterInto(page, 'What was agreed', result)
}

for (const [moment, what] of [
  ['before the server has it', 'no answer'],
  ['after the server has booked it', 'late'],
] as const)
  test(`an order and its photo arrive once, although the client ends while it says "Sending...", ${moment}`, async ({ phone }) => {
    test.setTimeout(120_000)
    const [context, page] = await phone.start()
    await openOrders(page)
    await enterOrder(page, 'C1008', { photo: true })
    // Held up for 60 seconds, far longer than the steps before the kill should take, so the client
    // is still waiting when it ends.
    await letFail({ what, ms: 60_000, action: 'finish' }, phone.server)
    await button(page, 'Finish').tap()
    await expect(page.getByText('Sending...')).toBeVisible()
    // Puts the kill on the right side of the booking. With 'late' the server has 1 booking of
    // which the client knows nothing yet; with 'no answer' it has 0.
    await expect.poll(async () => (await arrivals(phone.server)).bookings.length).toBe(what === 'late' ? 1 : 0)
    await endSuddenly(context)

    const [next] = await phone.start()
    await expect.poll(async () => (await arrivals(phone.server)).uploads.length, { timeout: 30_000 }).toBe(1)
    const { bookings, uploads } = await arrivals(phone.server)
    expect(bookings).toHaveLength(1)
    // The photo went up once, and under the key of the one order that was booked.
    expect(uploads[0]).toMatchObject({ key: bookings[0]?.key, times: 1 })
    await next.close()
  })

test('whatever the user was told is saved exists once, at whatever moment the browser ends', async ({ phone: { server, start } }) => {
  test.setTimeout(360_000)
  // Long enough on the way to be struck there.
  await letFail({ what: 'late', ms: 150, action: 'finish', times: 1000 }, server)

  const told: string[] = []
  for (let round = 0; round < rounds; round++) {
    const [context, page] = await start()
    // Menus move up when nothing waits any more.
    await expect(page.getByText(/on this phone/)).toBeHidden({ timeout: 30_000 })
    await page.getByText('Favourite', { exact: true }).tap()
    await page.getByText('Visit reports').tap()
    await enterVisit(page, `${round}, first`)
    await cutNetwork(page)
    await button(page, 'Finish').tap()
    await expect(kept(page)).toBeVisible()
    told.push(`${round}, first`)
    await button(page, 'Close').tap()

    await enterVisit(page, `${round}, second`)
    await button(page, 'Finish').tap()
    const moment = chance(seed, round)
    // Round 3, being odd, waits until the visit is kept, restores the network and ends up to some
    // 700 ms later, amid the sending. Round 4 stays offline and ends soon after Finish, amid the
    // saving.
    if (round % 2) {
      await expect(kept(page)).toBeVisible()
      await context.setOffline(false)
      await page.waitForTimeout(moment * 700)
    } else await page.waitForTimeout(moment * 100)
    // Asked without waiting. If the note does not show, nothing was promised, and this visit may
    // be missing later or may arrive all the same.
    if (await kept(page).isVisible()) told.push(`${round}, second`)
    await endSuddenly(context)
  }

  const [context, page] = await start()
  await expect(page.getByText(/on this phone/)).toBeHidden({ timeout: 30_000 })
  const booked = (await arrivals(server)).bookings.map(({ row }) => row.result)
  expect(booked, `seed ${seed}`).toEqual([...new Set(booked)])
  // arrayContaining leaves room for second visits that arrived without being told as saved; the
  // line before rules out that a result comes twice.
  expect(booked, `seed ${seed}`).toEqual(expect.arrayContaining(told))
  await context.close()
})
