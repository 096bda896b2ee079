/*
 * Checks in the browser how messages and questions are worded, queued, answered by key or click,
 * and how the focus returns afterwards. Before a test the body is reduced to one focused input,
 * which is both the place the focus must go back to and the source of the key presses. The dialog
 * is looked up by its role, so one locator serves whichever message is showing.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { busy } from '../../../../kit/popups/busy.ts'
import { ZynAlert } from './ZynAlert.ts'

const dialog = page.getByRole('alertdialog')
const field = document.createElement('input')
/**
 * A part that is hidden and one that doesn't exist both read as an empty string, which is what the
 * cases without a title expect.
 */
const read = (name: string): string => document.querySelector(`.popup_${name}:not([hidden])`)?.textContent ?? ''

beforeEach(() => {
  document.body.replaceChildren(field)
  field.focus()
})

// "Error : No stock left" contains a marker, so the title becomes "Error" and the prefix goes.
// "Exception" counts as a marker too and overrides the title "Login". In the last case the <br>
// becomes a line break, while <b> stays as plain characters.
test.each([
  ['Error : No stock left', '', 'Error', 'No stock left'],
  ['Exception in mzlogin', 'Login', 'Error', 'Exception in mzlogin'],
  ['Saved', '', '', 'Saved'],
  ['Saved', 'Order', 'Order', 'Saved'],
  ['A <b>bold</b> one\nand a second<br>and a third', '', '', 'A <b>bold</b> one\nand a second\nand a third'],
])('"%s" with the title "%s"', async (message, title, shownTitle, shownMessage) => {
  const shown = ZynAlert.showAlert(message, title)
  await expect.element(dialog).toBeVisible()
  expect([read('title'), read('message')]).toEqual([shownTitle, shownMessage])
  await dialog.getByText('OK').click()
  await shown
  expect(document.activeElement).toBe(field)
})

test('messages come one after another, each with its own answer', async () => {
  // None of the three is awaited here, so two are waiting while the first is shown. Escape settles
  // the first as well, since showAlert resolves whatever the answer.
  const first = ZynAlert.showAlert('One')
  const second = ZynAlert.confirm('Two', 'Delete', 'Keep')
  const third = ZynAlert.confirm('Three')
  await expect.element(dialog).toHaveTextContent('One')
  await userEvent.keyboard('{Escape}')
  await first
  await expect.element(dialog).toHaveTextContent('Two')
  await userEvent.keyboard('{Enter}')
  expect(await second).toBe(true)
  await expect.element(dialog).toHaveTextContent('Three')
  await userEvent.keyboard('{Escape}')
  expect(await third).toBe(false)
})

test('the Enter that brought a message does not close it', async () => {
  // The message is opened from within the keydown, so the rest of that same key press happens with
  // the dialog already there. Only the second Enter may close it.
  field.addEventListener('keydown', () => void ZynAlert.showAlert('Please enter valid user and password'), { once: true })
  await userEvent.keyboard('{Enter}')
  await expect.element(dialog).toBeVisible()
  await userEvent.keyboard('{Enter}')
  await expect.element(dialog).not.toBeInTheDocument()
})

test('a question can be answered while others wait for its answer', async () => {
  const answer = busy('Saving', async () => {
    // The answer isn't awaited at once: a second wait begins while the question is open, and the
    // click inside it has to reach OK. If a wait covered the question, neither would ever end.
    const given = ZynAlert.confirm('Replace it?')
    await busy('Something else', () => dialog.getByText('OK').click())
    return given
  })
  expect(await answer).toBe(true)
})
