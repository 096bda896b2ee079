/*
 * Plays the sign-in by one-time code from the mobile number to the first page. The phone's message
 * is under the test's control: listening for it yields a promise, and `deliver` resolves that
 * promise with the text that `nextMessage` takes from the server. Every test begins on the page
 * for the number, without credentials of DEMO. The last one adds a PIN to see which page comes
 * first then.
 */
import '../../../kit/theme.css'
import '../../../kit/parts.css'
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { holdEntry } from '../../../kit/openEntries.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { letFail, nextMessage, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { storeConnection } from '../connections/connections.ts'
import { beginSignIn, signIn } from '../signIn.ts'
import { forgetCredentials, keepPassword } from './keptPassword.ts'
import { open } from './openOneTimeCode.ts'
import { setPin } from './pin.ts'

const dialog = page.getByRole('alertdialog')
const number = page.getByLabelText('Mobile number')
const heading = page.getByRole('heading')
/**
 * Replaced each time the phone starts to listen. Until then a call goes nowhere, so the tests wait
 * for the verification page before they deliver.
 */
let deliver = (_message: string): void => {}
const fetched = vi.spyOn(globalThis, 'fetch')
/**
 * The numbers to which a code was requested, in order. Other requests don't match and add nothing
 * to the list.
 */
const sentTo = (): string[] =>
  fetched.mock.calls.flatMap(([, request]) => /action=SEND_OTP&MOBILE_NO=(\d*)/.exec(String(request?.body))?.[1] ?? [])

beforeEach(async () => {
  openStartPage()
  await startAfresh()
  await forgetCredentials('DEMO')
  phone.answers['SMSRetriever.start'] = () => new Promise((resolve) => (deliver = resolve))
  // Forgets the recorded calls of earlier tests, which `sentTo` would otherwise count.
  fetched.mockClear()
  const start = await open(undefined, {})
  start.enter()
})

async function send(): Promise<void> {
  await number.fill('70102030')
  await userEvent.keyboard('{Enter}')
}

test('the code signs its user in as soon as the phone has the message', async () => {
  await send()
  await expect.element(heading).toHaveTextContent('OTP Verification')
  // Nothing is typed here: the message alone completes the sign-in.
  deliver(await nextMessage())
  await expect.element(heading).toHaveTextContent('Zyn Application')
  // The user gave only a number, so his name comes from the sign-in by code. A digest of 64
  // characters is there although no password was typed.
  expect([session.user.userID, signIn.userId, signIn.digest.length]).toEqual(['DEMO', 'DEMO', 64])
})

// After a `0|` the server's own words are shown, and "Try again" sends the same number a second
// time, now with success. An answer of another form gets a general message, and OK leads back
// after a single request.
test.each([
  ['0|Mobile number not registered', 'Mobile number not registered', 'Try again'],
  ['who knows', 'Fail to send OTP', 'OK'],
])('where the server answers "%s" the user reads "%s"', async (message, told, next) => {
  await letFail({ what: 'text', action: 'SEND_OTP', message })
  await send()
  await expect.element(dialog).toHaveTextContent(told)
  await dialog.getByRole('button', { name: next }).click()
  await expect.element(heading).toHaveTextContent(next === 'OK' ? 'Login' : 'OTP Verification')
  expect(sentTo()).toEqual(next === 'OK' ? ['70102030'] : ['70102030', '70102030'])
})

test('a wrong code leads back to an empty number', async () => {
  await send()
  await expect.element(heading).toHaveTextContent('OTP Verification')
  // Four digits are too few. They survive the dialog: Enter closes it, 5 is added, and 12345 goes
  // out as a complete but wrong code.
  await userEvent.keyboard('1234{Enter}')
  await expect.element(dialog).toHaveTextContent('Please enter the OTP')
  await userEvent.keyboard('{Enter}5{Enter}')
  await expect.element(dialog).toHaveTextContent('This code is wrong')
  await userEvent.keyboard('{Enter}')
  await expect.element(number).toHaveValue('')
  await expect.element(number).toHaveFocus()
})

test('what a colleague was entering waits for him: who comes in by a code is asked before it goes', async () => {
  const abort = vi.fn(async () => true)
  // Stands for an open form with unsaved input; `abort` would be called if the entry were given
  // up.
  const end = holdEntry({ hasEntry: true, abort })
  // The entry is SINGLE's and the code signs in DEMO, hence the question before it goes.
  session.user.userID = 'SINGLE'
  await send()
  await expect.element(heading).toHaveTextContent('OTP Verification')
  deliver(await nextMessage())
  await dialog.getByRole('button', { name: 'Keep editing' }).click()
  await expect.element(number).toBeVisible()
  expect(abort).not.toHaveBeenCalled()
  // Releases the entry, so that later sign-ins aren't asked about it.
  end()
})

test('who has a PIN here is asked for that, unless he wants a code', async () => {
  await ZynStorage.setItem('userName', 'DEMO')
  beginSignIn({ userId: 'DEMO', record: { curUser: 'DEMO' } })
  session.application.conApplNm = 'SFA'
  await storeConnection()
  await keepPassword('DEMO', '', 'left here')
  await setPin('DEMO', '', '4711')
  // The same device state with two requests: `{}` leads to the PIN, while a `mobile`, even an
  // empty one, asks for a code. Both run at once, but each title is read right after `enter` with
  // no wait between, so neither sees the other's.
  const titles = [{}, { mobile: '' }].map(async (what) => {
    const start = await open(undefined, what)
    start.enter()
    return document.title
  })
  expect(await Promise.all(titles)).toEqual(['Enter PIN', 'Login'])
})
