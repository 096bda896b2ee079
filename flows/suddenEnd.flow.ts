import { type BrowserContext, type BrowserContextOptions, chromium, expect, type Page, test } from 'playwright/test'
import { arrivals, letFail } from '../standin/server/instructions.ts'
import { chance } from '../standin/server/records/chance.ts'
import { button, chooseWork, enterInto, message, savePassword, signIn } from './goToWork.ts'
import { cutNetwork, kept } from './waitingOrders.ts'

const seed = 6
/** In every other one the browser ends while it saves, in the others while it sends. */
const rounds = 12

/** As when the phone's battery is taken out: nothing is written any more. */
async function endSuddenly(context: BrowserContext): Promise<void> {
  const control = await context.browser()!.newBrowserCDPSession()
  const { processInfo } = await control.send('SystemInfo.getProcessInfo')
  const gone = new Promise((done) => context.once('close', done))
  process.kill(processInfo.find(({ type }) => type === 'browser')!.id, 'SIGKILL')
  await gone
}

async function enterVisit(page: Page, result: string): Promise<void> {
  await button(page, 'New visit').tap()
  await enterInto(page, 'Customer', 'C1008')
  await enterInto(page, 'What was agreed', result)
}

test('whatever the user was told is saved exists once, at whatever moment the browser ends', async ({
  baseURL,
  launchOptions,
  playwright,
  viewport,
}, info) => {
  test.setTimeout(360_000)
  const phone: BrowserContextOptions = { baseURL, viewport, hasTouch: true, isMobile: true }
  const server = await playwright.request.newContext({ baseURL })
  await arrivals(server)
  const { cookies } = await server.storageState()
  // Long enough on the way to be struck there.
  await letFail({ what: 'late', ms: 150, action: 'finish', times: 1000 }, server)

  const start = async (): Promise<[BrowserContext, Page]> => {
    const context = await chromium.launchPersistentContext(info.outputPath('profile'), { ...launchOptions, ...phone })
    // The server knows the phone again, although the browser had no time to keep that.
    await context.addCookies(cookies)
    const [page = await context.newPage()] = context.pages()
    page.setDefaultTimeout(20_000)
    await page.goto('/')
    // The browser had time to keep the connection, or not.
    const form = page.getByLabel('User Id')
    const menu = page.getByText('Favourite', { exact: true })
    await form.or(menu).first().waitFor()
    if (await form.isVisible()) {
      await signIn(page)
      await message(page).or(page.getByText('Sales Force Automation')).first().waitFor()
      if (await message(page).isVisible()) await savePassword(page)
      await chooseWork(page)
    }
    return [context, page]
  }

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
    if (round % 2) {
      await expect(kept(page)).toBeVisible()
      await context.setOffline(false)
      await page.waitForTimeout(moment * 700)
    } else await page.waitForTimeout(moment * 100)
    if (await kept(page).isVisible()) told.push(`${round}, second`)
    await endSuddenly(context)
  }

  const [context, page] = await start()
  await expect(page.getByText(/on this phone/)).toBeHidden({ timeout: 30_000 })
  const booked = (await arrivals(server)).bookings.map(({ row }) => row.result)
  expect(booked, `seed ${seed}`).toEqual([...new Set(booked)])
  expect(booked, `seed ${seed}`).toEqual(expect.arrayContaining(told))
  await context.close()
})
