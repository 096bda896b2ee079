/*
 * Taps the login button twice while goOn() is still pending and expects a single logIn(), which
 * holds as the busy state of SignInPage spans both steps.
 */
import { html } from 'lit'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openStartPage } from '../../tools/openStartPage.ts'
import { SignInPage } from './SignInPage.ts'

test('who has been let in is not signed in again by a second tap while his first page is on its way', async () => {
  const logIn = vi.fn(async () => undefined)
  let arrive = (): void => {}
  class Door extends SignInPage {
    protected logIn = logIn
    /**
     * Stays pending until the test calls arrive(), which is a no-op before goOn() has run.
     */
    protected goOn = (): Promise<void> => new Promise((resolve) => (arrive = resolve))
    protected drawForm = () => html``
    protected override draw() {
      this.drawFooter(null)
      return super.draw()
    }
  }
  openStartPage()
  new Door('Login', undefined).enter()
  const button = page.getByRole('button', { name: 'Login' })
  await button.click()
  await button.click()
  expect(logIn).toHaveBeenCalledTimes(1)
  arrive()
  await expect.element(button).toHaveAttribute('aria-busy', 'false')
})
