/*
 * Plays through the assistant as a user meets it: asking, opening lists, losing the network,
 * speaking, and coming in by a notification. The last two flows leave it for the customer's card
 * and the change of a password. Each test signs in through startWork, and sets up its faults or
 * the phone's answers before the step that meets them.
 */
import { expect, type Page, test } from 'playwright/test'
import { letFail, notification } from '../standin/server/instructions.ts'
import { addUser, button, field, followMenus, message, openOrders, order, savePassword, signIn, signOut, startWork } from './goToWork.ts'
import { cutNetwork } from './waitingOrders.ts'

const question = (page: Page) => page.getByLabel('Your question')
const conversation = (page: Page) => page.getByRole('log')

/**
 * Waits for the question field, so that the steps after it find the assistant open.
 */
async function openAssistant(page: Page): Promise<void> {
  await button(page, 'Your details').tap()
  await button(page, 'Assistant').tap()
  await expect(question(page)).toBeVisible()
}

// The whole conversation runs once for each size of screen, as a test of its own.
for (const [device, viewport] of Object.entries({ phone: { width: 390, height: 844 }, tablet: { width: 1024, height: 768 } }))
  test(`on a ${device} a user asks by a tap, by text and by voice, opens a list, and finds the conversation again; the next user doesn't`, async ({
    page,
  }) => {
    await page.setViewportSize(viewport)
    await startWork(page)
    await openAssistant(page)
    await button(page, 'Who owes us money').tap()
    // Being in the document isn't enough: the conversation must have scrolled so far that the
    // total is seen.
    await expect(conversation(page).getByRole('row', { name: /^Total \d/ })).toBeInViewport()

    await question(page).fill('Sales from')
    await button(page, 'Sales from a site to a customer').tap()
    await field(page, 'Site').fill('ham')
    await button(page, 'Hamburg').tap()
    await field(page, 'Customer').fill('o')
    // Which customer is offered first isn't fixed here, so his name is read before the tap and
    // looked for in the answer.
    const customer = (await page.locator('.offers .chip').first().textContent())!
    await page.locator('.offers .chip').first().tap()
    // A double tap on Send must ask only once, hence exactly one answer.
    await button(page, 'Send').dblclick()
    await expect(conversation(page).getByText(`${customer} has`)).toHaveCount(1)

    await button(page, 'Speak').tap()
    // What is typed into this field counts as what was spoken.
    await page.getByLabel('Text').fill('Sales this week')
    await button(page, 'OK').tap()
    await expect(conversation(page)).toContainText('Sales of all sites')

    await question(page).fill('%picking')
    await button(page, 'Open the picking lists').tap()
    await expect(page.getByText('PL-0731')).toBeVisible()
    // The picking lists take the place of the conversation, and the way back leads to it again.
    await expect(question(page)).toBeHidden()
    await button(page, 'Back').last().tap()
    await expect(conversation(page)).toContainText('Opened.')
    await button(page, 'Close').tap()
    // Hands the notification to the page's global function while the assistant is closed. It has
    // to open by itself, with the new answer in view and the earlier ones still there.
    await page.evaluate((payload) => Reflect.get(globalThis, 'redirectApplicationClient')(payload), await notification(page.request))
    await expect(conversation(page).getByText('Three of them')).toBeInViewport()
    await expect(conversation(page)).toContainText('Who owes us money')

    await button(page, 'Close').tap()
    await signOut(page)
    await addUser(page, 'SINGLE')
    await savePassword(page)
    await openAssistant(page)
    await expect(conversation(page)).toContainText('Søren')
    // A single entry, the greeting with his own name, shows that nothing of the user before him is
    // left.
    await expect(conversation(page).locator('li')).toHaveCount(1)
  })

test('without a network no question is lost, and a silent phone keeps nobody from typing', async ({ page }) => {
  await startWork(page)
  // Set before the assistant opens, because opening it already sends a request, and that one has
  // to fail.
  await letFail({ what: 'error', path: 'invokeIntent', message: 'The assistant sleeps until 6:00.' }, page.request)
  await openAssistant(page)
  await expect(conversation(page)).toContainText('sleeps until 6:00')
  await button(page, 'Try again').tap()
  await expect(conversation(page)).toContainText('Good morning')
  await page.evaluate(() => {
    // This promise never settles, so listening would go on for ever if typing didn't end it.
    Reflect.get(globalThis, 'standinPhone').answers['Speech.listen'] = () => new Promise(() => {})
  })
  await button(page, 'Speak').tap()
  await expect(button(page, 'Stop listening')).toBeVisible()
  // Types key by key, as a user does; Speak comes back in place of Stop listening.
  await question(page).pressSequentially('Sales this week')
  await expect(button(page, 'Speak')).toBeVisible()
  await cutNetwork(page)
  await button(page, 'Send').tap()
  // The question isn't typed again below: Try again has to send the kept one.
  await expect(conversation(page)).toContainText('Your question is kept.')
  await page.context().setOffline(false)
  await button(page, 'Try again').tap()
  await expect(conversation(page)).toContainText('Sales of all sites')
})

test('a swipe in the explorer has the assistant listen at once; who doesn’t let it types there, with the town from a list of customers', async ({
  page,
}) => {
  await startWork(page)
  await followMenus(page, 'Explorer', 'Sales')
  // Swipes the row 70 pixels to the right and taps what appears. The pointer already rests on the
  // middle of the row after hover, so the move is level, and its five steps make it a drag rather
  // than a jump.
  const speak = async (): Promise<void> => {
    const row = page.getByTitle('Sales orders')
    await row.hover() // waits until it takes a tap
    const { x, y, width, height } = (await row.boundingBox())!
    await page.mouse.down()
    await page.mouse.move(x + width / 2 + 70, y + height / 2, { steps: 5 })
    await page.mouse.up()
    await button(page, 'Voice command').tap()
  }
  await speak()
  await page.getByLabel('Text').fill('Sales this week')
  await button(page, 'OK').tap()
  await expect(conversation(page)).toContainText('Sales of all sites')
  await button(page, 'Close').tap()

  await page.evaluate(() => {
    // From here on the phone answers that the microphone may not be used, so the second swipe ends
    // in the text field.
    Reflect.get(globalThis, 'standinPhone').answers['Speech.mayListen'] = 'false'
  })
  await speak()
  await button(page, 'Not now').tap()
  await expect(page.getByText('The microphone isn’t allowed.')).toBeVisible()
  await question(page).fill('Orders of a town')
  await button(page, 'Send').tap()
  // The question lacks its town, so the first Send brings up a choice of towns, and the second
  // sends it complete.
  await button(page, 'All values: Town').tap()
  await page.getByRole('combobox', { name: 'Search' }).fill('hamb')
  await page.getByRole('option', { name: 'Hamburg' }).dblclick()
  await button(page, 'Send').tap()
  await expect(conversation(page)).toContainText('Orders of Hamburg')
})

test('a notification opens the app: behind the sign-in its user finds the answer, and what else he can ask', async ({ page }) => {
  // Runs before the page's own scripts, so the phone has the notification ready when the app
  // starts. It has to come before startWork, which loads the page.
  await page.addInitScript((answers) => Object.assign(globalThis, { standinPhone: { answers } }), {
    'LoginRedirect.appResumeRedirect': await notification(page.request),
  })
  await startWork(page)
  await expect(conversation(page).getByText('Three of them')).toBeInViewport()
  await expect(button(page, 'Who owes us money')).toBeVisible()
  await expect(button(page, 'Speak')).toBeVisible()
})

test('an order leads to the card of its customer, also without a network the second time', async ({ page }) => {
  await startWork(page)
  await openOrders(page)
  // With no order chosen yet, Account only brings a message, which is closed before an order is
  // tapped.
  await button(page, 'Account').tap()
  await message(page).getByRole('button').tap()
  await order(page, '10000').tap()
  const card = page.getByRole('dialog', { name: 'Sales orders' })
  // Both rounds do the same. The first ends by cutting the network, so the second has to show the
  // card from what was kept; its own cut does nothing.
  for (const cut of [() => cutNetwork(page), () => undefined]) {
    await button(page, 'Account').tap()
    await expect(card.getByText('Due till date')).toBeVisible()
    await button(page, 'Cancel').tap()
    await cut()
  }
})

test('a new password lets its user in, and the old one doesn’t', async ({ page }) => {
  await startWork(page)
  await button(page, 'Your details').tap()
  await button(page, 'Change Password').tap()
  await field(page, 'Current password').fill('demo')
  for (const name of ['New password', 'New password again']) await field(page, name).fill('Jolly7xy')
  await button(page, 'Change').tap()
  await message(page).getByRole('button').tap()
  // Leads to the sign-in again, where first the old password must fail with a message and then the
  // new one must open the menus.
  await button(page, 'Add New').tap()
  await signIn(page, 'DEMO', 'demo')
  await expect(message(page)).toBeVisible()
  await message(page).getByRole('button').tap()
  await signIn(page, 'DEMO', 'Jolly7xy')
  await expect(page.getByText('Warehouse Management')).toBeVisible()
})
