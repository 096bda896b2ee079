/*
 * Plays two stories, the life of a group and that of a circle. Both enter through openSocial,
 * which starts work and opens one section, and both add people by typing into a combobox and
 * tapping an option. Later checks rest on earlier edits: names, members and choices are looked up
 * again after a dialog was closed, to see what was really kept.
 */
import { expect, type Page, test } from 'playwright/test'
import { answer, button, field, message, startWork } from './goToWork.ts'

const tab = (page: Page, name: string): Promise<void> => page.getByRole('tab', { name }).tap()

async function openSocial(page: Page, section: string): Promise<void> {
  await startWork(page)
  await page.getByText('Social', { exact: true }).tap()
  await page.getByText(section, { exact: true }).tap()
}

/**
 * Types a part of the name and taps the option found by it. The page must show a single combobox
 * at that moment, as fill refuses to decide between several.
 */
async function pick(page: Page, typed: string, name: string): Promise<void> {
  await page.getByRole('combobox').fill(typed)
  await page.getByRole('option', { name }).tap()
}

test('a user makes a group with a picture, names a moderator, and later takes a member out', async ({ page }) => {
  await openSocial(page, 'My Groups')
  await button(page, 'New').tap()
  await field(page, 'Group Name').fill('Torvehallerne')
  await button(page, 'Choose a picture').tap()
  // The wait starts before the tap that opens the chooser; started afterwards it could miss the
  // event.
  const chosen = page.waitForEvent('filechooser')
  await button(page, 'Camera').tap()
  // A relative path counts from the directory in which the tests are run.
  await (await chosen).setFiles('standin/server/companies/sample/documents/CARTON.jpg')
  await page.getByRole('dialog', { name: 'Group Image' }).getByRole('button', { name: 'Done' }).tap()
  await expect(button(page, 'Choose a picture').locator('img')).toBeVisible()
  await tab(page, 'Members')
  await pick(page, 'm', 'Müge Yıldız-Hansen')
  await pick(page, 's', 'Søren Kjær-Nielsen')
  await tab(page, 'Settings')
  await page.getByRole('combobox', { name: 'Moderator' }).tap()
  await page.getByRole('option', { name: 'Søren Kjær-Nielsen' }).tap()
  await button(page, 'Done').tap()

  await page.getByText('Torvehallerne').tap()
  await button(page, 'Edit the group').tap()
  await tab(page, 'Members')
  // The two members picked above are both still pending.
  await expect(page.getByText('Pending for approval')).toHaveCount(2)
  await button(page, 'Remove Müge Yıldız-Hansen').tap()
  await tab(page, 'Group')
  await field(page, 'Group Name').fill('Market hall')
  await button(page, 'Done').tap()
  await expect(page.getByRole('heading', { name: 'Market hall' })).toBeVisible()
  // Opened once more to read what was kept and not what was typed: the same moderator, but one
  // member fewer.
  await button(page, 'Edit the group').tap()
  await tab(page, 'Settings')
  await expect(page.getByRole('combobox', { name: 'Moderator' })).toHaveValue('Søren Kjær-Nielsen')
  await tab(page, 'Members')
  // Søren is looked for first, because toBeHidden would also pass while the list is not drawn yet.
  await expect(page.getByText('Søren Kjær-Nielsen')).toBeVisible()
  await expect(page.getByText('Müge Yıldız-Hansen')).toBeHidden()
  await button(page, 'Cancel').tap()
  await button(page, 'Back').tap()
  await expect(page.getByText('Market hall')).toBeVisible()
  await expect(message(page)).toBeHidden()
})

test('a circle from its making to its end: made, shown, changed, left by others and dissolved', async ({ page }) => {
  await openSocial(page, 'My Circle')
  const face = (name: string) => page.getByTitle(name, { exact: true })
  await pick(page, 'qua', 'Quality and complaints of Hamburg, Stralsund and København N')
  await expect(page.locator('.faces button').first()).toHaveText(/Quality/)

  await button(page, 'New').tap()
  // The name holds characters that mean something in markup. Since face looks for the exact title,
  // they have to come through unchanged.
  await field(page, 'Circle Name').fill('Night shift ~ <b>')
  await tab(page, 'Users')
  // Limited to the dialog, unlike pick, since the page behind it has a combobox of its own.
  await page.getByRole('dialog').getByRole('combobox').fill('z')
  await page.getByRole('option', { name: "Zoë O'Brien" }).tap()
  await button(page, 'Done').tap()
  await face('Night shift ~ <b>').tap()
  await button(page, 'Modify').tap()
  await tab(page, 'Users')
  await expect(page.getByText('Pending for approval')).toBeVisible()
  // The button carries the full name, whereas the option above was matched by a part of it.
  await button(page, "Remove Zoë O'Brien & Partner").tap()
  await tab(page, 'Circle')
  await field(page, 'Circle Name').fill('Day shift')
  await button(page, 'Done').tap()
  await expect(face('Day shift')).toHaveAttribute('aria-pressed', 'true')

  // Day shift is still pressed, and the tap on Stralsund adds to that choice, so one Delete takes
  // both away.
  await face('Stralsund').tap()
  await button(page, 'Delete').tap()
  await answer(page, 'Delete')
  await expect(face('Stralsund')).toBeHidden()
  await expect(face('Day shift')).toBeHidden()

  for (const name of ['Søren Kjær-Nielsen', 'Müge Yıldız-Hansen']) {
    await face(name).tap()
    await button(page, 'View').tap()
    await expect(page.getByRole('heading', { name })).toBeVisible()
    await button(page, 'Back').tap()
    // The second tap lets go of this face, so that the next round views one person again.
    await face(name).tap()
  }
})
