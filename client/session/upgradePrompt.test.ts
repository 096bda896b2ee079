/*
 * Runs promptUpgrade in a browser with a message that demands an upgrade and one that recommends
 * it, and gives both answers to each. Only the agreeing answer may lead to the store, and in every
 * case the promise must end and the dialog go.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import '../../standin/phone/phone.ts'
import { promptUpgrade } from './upgradePrompt.ts'

const none = { upgradeMessage: '', recommendedMessage: '' }
const dialog = page.getByRole('dialog')

test.each([
  ['Cancel', { ...none, upgradeMessage: 'Version 3.2 is <b>too old</b>.' }, []],
  ['Update Now', { ...none, upgradeMessage: 'Version 3.2 is <b>too old</b>.' }, ['market://details?id=zyn.mobile']],
  ['Later', { ...none, recommendedMessage: 'Version 3.4 is <b>here</b>.' }, []],
  ['Ok', { ...none, recommendedMessage: 'Version 3.4 is <b>here</b>.' }, ['market://details?id=zyn.mobile']],
])('"%s" of %j leads to %j, and the sign-in goes on', async (answer, reply, expected) => {
  const visited: string[] = []
  const { navigation } = window as unknown as { navigation: EventTarget }
  const note = (event: Event): void => {
    visited.push((event as Event & { destination: { url: string } }).destination.url)
    // Cancels the navigation once its address is noted; otherwise it could take the browser away
    // from the running test.
    event.preventDefault()
  }
  navigation.addEventListener('navigate', note)
  const prompted = promptUpgrade(reply)
  // The pattern has no tags in it, so markup from the server must not appear as text.
  await expect.element(dialog).toHaveTextContent(/Version 3.\d is (too old|here)\./)
  await dialog.getByRole('button', { name: answer }).click()
  await prompted
  navigation.removeEventListener('navigate', note)
  expect(visited).toEqual(expected)
  await expect.element(dialog).not.toBeInTheDocument()
})
