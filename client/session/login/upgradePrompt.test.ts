import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { phone } from '../../../standin/phone/phone.ts'
import { promptUpgrade } from './upgradePrompt.ts'

const none = { upgradeMessage: '', recommendedMessage: '' }
const dialog = page.getByRole('dialog')

test.each([
  ['Cancel', { ...none, upgradeMessage: 'Version 3.2 is <b>too old</b>.' }, []],
  ['Update Now', { ...none, upgradeMessage: 'Version 3.2 is <b>too old</b>.' }, ['market://details?id=zyn.mobile']],
  ['Later', { ...none, recommendedMessage: 'Version 3.4 is <b>here</b>.' }, []],
  ['Ok', { ...none, recommendedMessage: 'Version 3.4 is <b>here</b>.' }, ['market://details?id=zyn.mobile']],
  // Of a phone in which nobody has set an id for the store.
  ['Ok', { ...none, recommendedMessage: 'Version 3.4 is here.' }, ['market://details?id=vetra.android.Corvane'], '[]'],
])('"%s" of %j leads to %j, and the sign-in goes on', async (answer, reply, expected, details?: string) => {
  if (details) phone.answers['PrivateInfo.getPrivateInfo'] = details
  phone.calls.length = 0
  phone.answers['Store.open'] = ''
  const prompted = promptUpgrade(reply)
  await expect.element(dialog).toHaveTextContent(/Version 3.\d is (too old|here)\./)
  await dialog.getByRole('button', { name: answer }).click()
  await prompted
  expect(phone.calls.filter(({ service }) => service === 'Store').flatMap(({ args }) => args)).toEqual(expected)
  await expect.element(dialog).not.toBeInTheDocument()
})
