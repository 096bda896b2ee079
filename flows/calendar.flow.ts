/*
 * Works through a calendar of visits by touch, by mouse and by key, with and without a network.
 * Most tests begin with openPlan, which leaves twelve rows on the page, and later counts rest on
 * that number. Days are worked out from the current date by dayFromNow. Gestures that move an
 * entry are given in pixels, of which an hour has 60.
 */
import { expect, type Locator, type Page, test } from 'playwright/test'
import { letFail } from '../standin/server/instructions.ts'
import { answer, button, enterInto, field, followMenus, message, startWork } from './goToWork.ts'

const rows = (page: Page): Locator => page.locator('.planned')

/**
 * The count is also a wait: the plan has arrived when its twelve rows are there.
 */
async function openPlan(page: Page): Promise<void> {
  await startWork(page)
  await followMenus(page, 'Explorer', 'Visits', 'My plan')
  await expect(rows(page)).toHaveCount(12)
}

/** As the server writes it. */
function dayFromNow(days: number): string {
  // Going past the end of a month works, as setDate carries over. The text of a date is English in
  // every locale: Thu Apr 29 2027 becomes 29-Apr-2027.
  const date = new Date()
  date.setDate(date.getDate() + days)
  const [, month, day, year] = date.toDateString().split(' ')
  return `${day}-${month}-${year}`
}

async function goTo(page: Page, days: number): Promise<void> {
  await page.evaluate(() => scrollTo(0, 0)) // the band hides from whoever reads a long list
  await page.getByTitle('Select Date').tap()
  await enterInto(page, 'Day', dayFromNow(days))
}

test('a day’s work: an entry is changed, one is added for tomorrow, one deleted, and the month handed in', async ({ page }) => {
  await openPlan(page)
  // Counted from 0, so this is the seventh row.
  await rows(page).nth(6).getByRole('button').first().tap()
  await enterInto(page, 'What', 'Visit, Økologisk Torv & Kaffe')
  await button(page, 'Finish').tap()
  await button(page, 'Close').first().tap()
  // Still twelve rows, so the entry was changed and not added a second time.
  await expect(rows(page)).toHaveCount(12)
  await expect(rows(page).nth(6)).toContainText('Visit, Økologisk Torv & Kaffe')

  // What the calendar is about is tomorrow, whatever a new appointment has at first.
  await goTo(page, 1)
  await button(page, 'New entry').tap()
  await expect(field(page, 'Day')).toHaveValue(dayFromNow(1))
  await enterInto(page, 'What', 'Keys to Roskilde')
  await button(page, 'Finish').tap()
  await button(page, 'Close').first().tap()
  await button(page, 'Delete Keys to Roskilde').tap()
  // After Keep the entry must still be there, or the next tap would find no button to delete it
  // with.
  await answer(page, 'Keep')
  await button(page, 'Delete Keys to Roskilde').tap()
  await answer(page, 'Delete')
  await expect(page.getByText('Keys to Roskilde')).toHaveCount(0)

  // Confirming hands in the month. After that no entry can be added, and those that exist answer a
  // change or a deletion with a message.
  await goTo(page, 0)
  await page.getByRole('button', { name: /^Confirm / }).tap()
  await expect(page.getByText('Confirmed')).toBeVisible()
  await expect(button(page, 'New entry')).toHaveCount(0)
  await button(page, 'Loading check, ramp 3').tap()
  await expect(message(page)).toContainText('Plan is Confirmed')
  await answer(page, 'OK')
  await button(page, 'Delete Loading check, ramp 3').tap()
  await expect(message(page)).toContainText('Confirmed plan cannot be deleted')
})

test('the list of a day over its week gives way to an entry, and is there again with what has become of it', async ({ page, context }) => {
  await openPlan(page)
  await page.getByRole('tab', { name: 'Week' }).tap()
  // Opens the list of today in a dialog. Editing an entry closes it for a while, and it must come
  // back with the new title.
  await page.locator('.day-cell-today').tap()
  await button(page, 'Loading check, ramp 3').tap()
  await enterInto(page, 'What', 'Loading check, ramp 4')
  await button(page, 'Finish').tap()
  await button(page, 'Close').first().tap()
  await expect(page.getByRole('dialog').locator('.planned')).toHaveCount(12)
  await expect(page.getByRole('dialog').getByText('Loading check, ramp 4')).toBeVisible()
  await button(page, 'Close').tap()

  // What the phone has of the month is no older.
  await page.waitForTimeout(1000)
  // The month view now has only what the phone has kept, so the changed title must have been
  // written there too.
  await context.setOffline(true)
  await page.getByRole('tab', { name: 'Month' }).tap()
  await expect(button(page, 'Loading check, ramp 4')).toBeVisible()
})

test('a finger that rests first moves an entry, and it is back when its user says no', async ({ page, context }) => {
  await openPlan(page)
  await page.getByRole('tab', { name: 'Day' }).tap()
  const entry = page.locator('.ofHours > .calendarEntry', { hasText: 'Restaurant' })
  // Sends raw touches, because a tap can neither rest nor move.
  const phone = await context.newCDPSession(page)
  const drag = async (rest: number): Promise<void> => {
    // A trial tap does nothing but wait until the entry could take one, so that the place measured
    // next is its final one.
    await entry.tap({ trial: true })
    const { x, y } = (await entry.boundingBox())!
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', by = 0): Promise<unknown> =>
      phone.send('Input.dispatchTouchEvent', { type, touchPoints: type === 'touchEnd' ? [] : [{ x: x + 50, y: y + 20 + by }] })
    // The finger rests, moves down 60 pixels in three steps, and lifts. The end of a touch carries
    // no points.
    await touch('touchStart')
    await page.waitForTimeout(rest)
    for (const by of [20, 40, 60]) await touch('touchMove', by)
    await touch('touchEnd')
  }
  await drag(700)
  // 60 pixels are one hour, so 11:15–12:00 becomes 12:15–13:00. Nothing is moved before the user
  // has answered, and Keep puts the entry back.
  await expect(message(page)).toContainText('12:15–13:00')
  await answer(page, 'Keep')
  await expect(entry).toContainText('11:15–12:00')
  await drag(700)
  await answer(page, 'Move')
  await expect(entry).toContainText('12:15–13:00')
  const before = await page.evaluate(() => scrollY)
  // Without a rest the same movement scrolls the page. A finger going down pulls the page down, so
  // scrollY gets smaller, which needs a page that was scrolled before.
  await drag(0)
  await expect.poll(() => page.evaluate(() => scrollY)).toBeLessThan(before)
  await expect(message(page)).toHaveCount(0)
})

test('without a network the month is there that was seen last, and its days in every view; another one says what it needs', async ({
  page,
  context,
}) => {
  await openPlan(page)
  await page.waitForTimeout(1000) // by then the phone has written it down
  await context.setOffline(true)
  // What would need the server is switched off, not just bound to fail.
  for (const name of [/^Confirm /, 'Export', 'Sync', 'Delete Loading check, ramp 3'])
    await expect(page.getByRole('button', { name }).first()).toBeDisabled()
  // The next month has never been loaded, so there is nothing to show for it, while the way back
  // still works.
  await button(page, 'Next: Month').tap()
  await expect(page.getByRole('alert')).toContainText('needs a network')
  await page.getByRole('button', { name: /^Back to / }).tap()
  await expect(rows(page)).toHaveCount(12)
  await page.getByRole('tab', { name: 'Day' }).tap()
  await expect(page.getByText('Last update: Today')).toBeVisible()
  await expect(button(page, 'Loading check, ramp 3 08:15–08:45')).toBeVisible()
  await context.setOffline(false)
  // The note on the age of the entries goes by itself when the network returns.
  await expect(page.getByText('Last update: Today')).toHaveCount(0)
})

test('a colleague’s plan that is refused opens the arguments again, with the reason', async ({ page }) => {
  await openPlan(page)
  await button(page, 'What is shown').tap()
  await enterInto(page, 'Whose plan', 'E1077')
  await button(page, 'Show').tap()
  // The reason stands in the dialog with the arguments, and no month is drawn behind it, so the
  // user can name someone else at once.
  await expect(page.getByRole('dialog').getByText('You may not see this plan.')).toBeVisible()
  await expect(page.locator('.month')).toHaveCount(0)
  await enterInto(page, 'Whose plan', 'E1051')
  // Set only now, so that it delays the reply for the second colleague by half a second.
  await letFail({ what: 'late', action: 'GET_DATA', ms: 500 }, page.request)
  await button(page, 'Show').tap()
  await expect(rows(page)).toHaveCount(1)
  // The plan of someone else can be seen, but confirming it is answered with a message.
  await page.getByRole('button', { name: /^Confirm / }).tap()
  await expect(message(page)).toContainText("subordinate's")
})

test.describe('where the clocks change at midnight', () => {
  test.use({ timezoneId: 'Africa/Cairo' })

  test('a phone that slept with its calendar open shows the new day, with all that takes the whole of it', async ({ page }) => {
    // Set before the page loads, so that the calendar lives by this clock. It is 22:00 on 29 April
    // in Cairo. That night the clocks go from 00:00 to 01:00, so 30 April has no midnight, and a
    // day counted as 24 hours would be wrong.
    await page.clock.install({ time: new Date('2027-04-29T20:00:00Z') })
    await startWork(page)
    const entry = (title: string, days: string): string => `<ENTRY KEY="${title}~appointment~SEP~" TITLE="${title}" ${days}/>`
    const entries = [entry('Fair', 'START="27-Apr-2027" END="30-Apr-2027"'), entry('Stocktaking', 'START="30-Apr-2027" END="30-Apr-2027"')]
    const message = `<CALENDAR FROM="29-Mar-2027" TO="02-May-2027">${entries.join('')}</CALENDAR>`
    // Nine times, so that loading again after the sleep gets the same entries.
    await letFail({ what: 'text', action: 'GET_DATA', message, times: 9 }, page.request)
    await followMenus(page, 'Explorer', 'Visits', 'My plan')
    await expect(page.getByText('Today, 29-Apr-2027')).toBeVisible()
    await expect(rows(page)).toHaveText([/All\s*day\s*Fair/])
    // Jumps nine hours at once, as for a phone that slept: to 05:00 UTC, which is 08:00 on 30
    // April with the summer hour.
    await page.clock.fastForward('09:00:00')
    await expect(page.getByText('Today, 30-Apr-2027')).toBeVisible()
    // The last day of an entry belongs to it: Fair ends on the 30th and still shows, and
    // Stocktaking takes only that day.
    await expect(rows(page)).toHaveText([/All\s*day\s*Fair/, /All\s*day\s*Stocktaking/])
  })
})

test.describe('with a mouse, in Russian', () => {
  // Without touch, so that dragging has to work by mouse events alone.
  test.use({ viewport: { width: 1024, height: 768 }, hasTouch: false, isMobile: false, locale: 'ru-RU' })

  test('an entry is dragged to another hour, made longer and opened, a new one begins with a double click, the day is listed by key', async ({
    page,
  }) => {
    // Signs in step by step, by the Russian labels.
    await page.goto('/')
    await page.getByLabel('Пользователь').fill('DEMO')
    await page.getByRole('textbox', { name: 'Пароль' }).fill('demo')
    await button(page, 'Войти').click()
    await message(page).getByRole('button').last().click()
    for (const name of ['Sales Force Automation', 'Århus cold store']) await page.getByText(name).click()
    await expect(page.getByText('Renée Martin').filter({ visible: true })).toBeVisible()
    // Opens the plan by the page's global function instead of the menus.
    await page.evaluate("openTransactionsClient('my_plan')")

    await page.getByRole('tab', { name: 'День' }).click()
    const entry = page.locator('.ofHours > .calendarEntry', { hasText: 'Restaurant' })
    await entry.click({ trial: true })
    /** From one place to another, in pixels below the upper edge of the entry: an hour has 60. */
    const drag = async (one: Locator, from: number, to: number): Promise<void> => {
      const { x, y } = (await one.boundingBox())!
      await page.mouse.move(x + 50, y + from)
      await page.mouse.down()
      await page.mouse.move(x + 50, y + to, { steps: 5 })
      await page.mouse.up()
    }
    // 30 pixels up are half an hour, so 11:15–12:00 is offered as 10:45–11:30.
    await drag(entry, 10, -20)
    await expect(message(page)).toContainText('10:45–11:30')
    await message(page).getByRole('button', { name: 'Оставить' }).click()
    // Where the pointer has been, nothing goes on hiding the next one.
    await drag(page.locator('.ofHours > .calendarEntry', { hasText: 'Lunch' }), 4, 34)
    await expect(message(page)).toContainText('12:45–13:45')
    await message(page).getByRole('button', { name: 'Оставить' }).click()
    // Under the mouse an entry is higher than it lasts; it is pulled by its real end.
    await drag(entry, 42, 75)
    // The entry lasts 45 minutes, so 42 pixels down is just above its end. Pulled by 33 pixels,
    // the end goes from 12:00 to 12:30, as times move in steps; the beginning stays.
    await expect(message(page)).toContainText('11:15–12:30')
    await message(page).getByRole('button', { name: 'Перенести' }).click()
    await expect(entry).toContainText('11:15–12:30')
    await entry.getByRole('button').first().click()
    // Quotes and the less-than sign must reach the field as they were written.
    await expect(page.getByLabel('What').and(page.locator('input'))).toHaveValue('Complaint, Restaurant "1 < 2"')
    await button(page, 'Назад').last().click()

    const day = page.locator('.ofHours > button')
    // 1110 pixels down, which is eighteen and a half hours at 60 pixels each.
    await day.dblclick({ position: { x: 200, y: 18.5 * 60 } })
    await expect(field(page, 'Day')).toHaveValue(dayFromNow(0))
    await button(page, 'Назад').last().click()
    await day.press('Enter')
    await expect(page.getByRole('dialog').getByRole('button', { name: 'Добавить' })).toBeVisible()
    await page.keyboard.press('Escape')
    // Closing gives the focus back to the day, so that who works by key goes on from where he was.
    await expect(day).toBeFocused()
  })
})
