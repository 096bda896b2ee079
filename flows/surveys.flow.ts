/*
 * Fills in surveys and assessments and compares what the user sees with what the server booked.
 * The tests cut the network, let sendings fail, switch between periods and assess two people in a
 * row. Scales are answered by tapping a place on them, and the booked rows tell which number that
 * place stood for. As bookings are read from the server's own list, a survey sent twice would show
 * there as a further entry.
 */
import { expect, type Page, test } from 'playwright/test'
import { arrivals, letFail } from '../standin/server/instructions.ts'
import { answer, button, field, followMenus, message, startWork } from './goToWork.ts'
import { cutNetwork } from './waitingOrders.ts'

/** Chooses a number on the scale of a question. */
async function choose(page: Page, question: string, share: number): Promise<void> {
  const scale = page.locator('.scale', { has: page.getByRole('slider', { name: question }) })
  // Also waits for the scale to be drawn; boundingBox gives null for an element that is not
  // visible.
  await scale.scrollIntoViewIfNeeded()
  const { width } = (await scale.boundingBox())!
  // A share of 0 is the left end and 1 the right, with 24 pixels left out on either side. On a
  // scale 348 wide, 0.5 gives 24 + 0.5 * 300 = 174, the middle.
  await scale.tap({ position: { x: 24 + share * (width - 48), y: 24 } })
}

async function openCoaching(page: Page, name: string): Promise<void> {
  await startWork(page)
  await followMenus(page, 'Explorer', 'Coaching', name)
}

const coaching = (page: Page) => page.getByText('Field coaching')

/** All that has to be answered. */
async function answerCoaching(page: Page): Promise<void> {
  await coaching(page).tap()
  await field(page, 'Employee').fill('Müge Yıldız-Hansen')
  await choose(page, 'Has one clear aim', 1)
  await page.getByText('New date').tap()
}

/**
 * The answers to 'Has one clear aim', one per booking: a share of 1 arrives as '5', a share of 0.5
 * as '3'.
 */
const sent = async (page: Page): Promise<(string | undefined)[]> =>
  (await arrivals(page.request)).bookings.map(({ row }) => row['Detail2.2.result'])

test('a survey is answered in a tunnel, corrected among the waiting entries, and goes up once', async ({ page, context }) => {
  await openCoaching(page, 'Surveys')
  // Opening the survey while online brings it onto the phone. 'Shelf check' is not opened before
  // the network is cut, and is therefore refused in the tunnel.
  await coaching(page).tap()
  await expect(page.getByText('Before the visit')).toBeVisible()
  await button(page, 'Back').tap()
  await button(page, 'Back').tap()
  await cutNetwork(page)
  await page.getByText('Surveys', { exact: true }).tap()
  await page.getByText('Shelf check').tap()
  await expect(message(page)).toContainText('This survey is not on this phone.')
  await message(page).getByRole('button').tap()

  await answerCoaching(page)
  await button(page, 'Save').tap()
  await expect(page.getByText('Answered, waits on this phone')).toBeVisible()
  await page.getByRole('link', { name: /waits here/ }).tap()
  await coaching(page).tap()
  await expect(field(page, 'Employee')).toHaveValue('Müge Yıldız-Hansen')
  await expect(page.getByRole('radio', { name: 'New date' })).toBeChecked()
  await choose(page, 'Has one clear aim', 0.5)
  // The network comes back while the entry stands open for correction. The single '3' at the end
  // shows that the first version, with '5', did not go out on its own.
  await context.setOffline(false)
  await button(page, 'Save').tap()
  await expect(message(page)).toContainText('Data saved successfully.')
  await message(page).getByRole('button').tap()
  await expect(page.getByText('No Offline Saved Transactions')).toBeVisible()
  expect(await sent(page)).toEqual(['3'])
})

test('whatever goes wrong at Save, the answers stay, and arrive once', async ({ page }) => {
  await openCoaching(page, 'Surveys')
  await coaching(page).tap()
  // Nothing is filled in yet, so Save stops at the missing employee, and closing the message puts
  // the focus there.
  await button(page, 'Save').tap()
  await expect(message(page)).toContainText('Please Enter Employee.')
  await message(page).getByRole('button').tap()
  await expect(field(page, 'Employee')).toBeFocused()
  // Back leaves without a question as long as nothing was entered; Cancel below has to ask,
  // because answers would be lost.
  await button(page, 'Back').tap()
  await answerCoaching(page)
  await button(page, 'Cancel').tap()
  await answer(page, 'Keep editing')

  // Prepared for two Saves in a row: the first SUBMIT loses its answer, and the second, because of
  // after: 1, gets an empty one. The loop expects their messages in this order.
  await letFail(
    [
      { what: 'lost answer', action: 'SUBMIT' },
      { what: 'empty', action: 'SUBMIT', after: 1 },
    ],
    page.request,
  )
  for (const says of ['RequestException', 'Error']) {
    await button(page, 'Save').tap()
    await expect(message(page)).toContainText(says)
    await message(page).getByRole('button').tap()
  }
  await letFail({ what: 'session over', action: 'SUBMIT' }, page.request)
  await button(page, 'Save').tap()
  await expect(message(page)).toContainText('Session timeout')
  await message(page).getByRole('button').tap() // his password is saved
  await expect(field(page, 'Employee')).toHaveValue('Müge Yıldız-Hansen')
  // Two quick taps could start two sendings. The single '5' below covers them and the failed
  // attempts before: however often Save was tapped, there is one booking.
  await button(page, 'Save').dblclick()
  await expect(message(page)).toContainText('Data saved successfully.')
  await message(page).getByRole('button').tap()
  await expect(page.getByRole('heading', { name: 'Assesment' })).toBeVisible()
  expect(await sent(page)).toEqual(['5'])
  // The server's own page has the answers now.
  await coaching(page).tap()
  await expect(page.getByRole('radio', { name: 'New date' })).toBeChecked()
})

test('each period of an assessment shows its own answers, and takes along only what was changed in another one', async ({ page }) => {
  await openCoaching(page, 'Assessments')
  await coaching(page).first().tap()
  await page.getByRole('option', { name: 'Maximiliane' }).tap()
  // This answer becomes 5 and must go along to the other periods, while the remaining five numbers
  // are each period's own.
  await choose(page, 'Prepares visits', 1)
  for (const [period, shown] of [
    ['01-Oct-2026 to 31-Dec-2026', '5 2 1 2 1 3'],
    ['01-Jan-2027 to 31-Mar-2027', '5 3 5 4 2 4'],
    ['01-Oct-2026 to 31-Dec-2026', '5 2 1 2 1 3'],
  ] as const) {
    await button(page, 'Other periods').tap()
    await page.getByRole('dialog').getByText(period).tap()
    // allTextContents does not wait, so the total has to name the new period before the numbers
    // are read.
    await expect(page.locator('.survey-total')).toContainText(period)
    expect((await page.locator('.scale output').allTextContents()).join(' ')).toBe(shown)
  }
  await button(page, 'Save').tap()
  await answer(page, 'To the list')
  const [booked] = (await arrivals(page.request)).bookings
  // The key names the period shown at Save; '5' is the changed answer, and '2' the one this period
  // had already.
  expect([booked?.key, booked?.row['Detail2.1.result'], booked?.row['Detail2.2.result']]).toEqual([
    'AS E1105 01-Oct-2026 to 31-Dec-2026',
    '5',
    '2',
  ])
})

test('two people are assessed in a row, and what was agreed is ticked off', async ({ page }) => {
  await openCoaching(page, 'Assessments')
  await coaching(page).first().tap()
  // 'Stay' keeps the assessment open for the next person, 'To the list' ends it. Within the loop
  // the name answer hides the imported function, so the message's button is tapped directly.
  for (const [name, answer] of [
    ['Müge', 'Stay'],
    ['Tomás', 'To the list'],
  ] as const) {
    await page.getByRole('option', { name }).tap()
    // In the second round this shows that nothing was left over from the person before.
    await expect(page.getByRole('slider', { name: 'Closes and follows up' })).toHaveAttribute('aria-valuetext', 'No answer yet')
    await choose(page, 'Closes and follows up', 1)
    await button(page, 'Other periods').tap()
    await page.getByText('01-Oct-2026 to 31-Dec-2026').tap()
    await expect(page.locator('.survey-total')).toContainText('01-Oct-2026')
    await button(page, 'Save').tap()
    await message(page).getByRole('button', { name: answer }).tap()
  }
  await button(page, 'Back').tap()
  await page.getByText('What was agreed').tap()
  const rows = ['Visit two', 'Ride along'].map((text) => page.locator('.row', { hasText: text }))
  // 'Visit two' is ticked off and booked as A1. 'Ride along' brings a message instead: its switch
  // must be off again, and the bookings hold nothing for it.
  for (const row of rows) {
    await row.locator('.slider').tap()
    if (row === rows[1]) await message(page).getByRole('button').tap()
    else await expect(row).toContainText('Done')
  }
  await expect(rows[1]!.getByRole('switch')).not.toBeChecked()
  const { bookings } = await arrivals(page.request)
  expect(bookings.map(({ key }) => key)).toEqual(['AS E1101 01-Oct-2026 to 31-Dec-2026', 'AS E1051 01-Oct-2026 to 31-Dec-2026', 'A1'])
})
