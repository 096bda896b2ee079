/*
 * Holds the code dialog in the middle of a check, by a promise that the test resolves itself, and
 * lets the phone's code arrive meanwhile.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { askForCode, type CodeCheck } from './askForCode.ts'

test('a code that the phone reads from its message while the user has sent the typed one is not sent again: it would be a used one', async () => {
  openStartPage()
  let answer = (_: CodeCheck<string>): void => {}
  const check = vi.fn((_code: string) => new Promise<CodeCheck<string>>((resolve) => (answer = resolve)))
  let arrive = (_: string): void => {}
  const arriving = new Promise<string>((resolve) => (arrive = resolve))
  const asked = askForCode({ message: 'Sent', done: 'Verify', check, arriving })
  await page.getByRole('textbox').fill('48213')
  await userEvent.keyboard('{Enter}')
  arrive('48213')
  // The dialog attached its callback to this promise first, so it has handed in the form again
  // before this await goes on.
  await arriving
  answer({ result: 'accepted' })
  expect(await asked).toBe('accepted')
  expect(check).toHaveBeenCalledTimes(1)
})
