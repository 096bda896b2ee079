import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { protectedStore } from '../../../kit/stores/protectedStore.ts'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { storeConnection } from '../connections/connections.ts'
import { beginSignIn, type Stop } from '../signIn.ts'
import { text } from '../texts.ts'
import { authenticate } from './authenticate.ts'

/**
 * Takes the same two steps as the client: beginSignIn sets who is signing in, then authenticate
 * does the work. An undefined result means that the user is in.
 */
const signIn = (userId: string, password = 'demo'): Promise<Stop | undefined> => {
  beginSignIn({ userId, digest: sha256Digest(password) })
  return authenticate()
}
/**
 * authenticate only looks for POOR within this text, so both "POOR" and "Signal is POOR" lead to
 * the offline path.
 */
const network = (quality: string): void => void Object.assign(phone.answers, { 'AppNetworkBandwidth.checkBandwidth': quality })
const dialog = page.getByRole('alertdialog')
const ok = dialog.getByText('OK')

// The protected store is emptied and the server reset, so that nothing kept by one test lets a
// user in during the next.
beforeEach(async () => {
  openStartPage()
  session.hostedMode = false
  session.application.conApplNm = 'SFA'
  network('Good')
  for (const key of await protectedStore.keys()) await protectedStore.remove(key)
  await startAfresh()
})

test.each([
  ['DEMO', 'other', text.credentialsRejected],
  ['LOCKED', 'demo', text.authenticationFailed],
  ['PENDING', 'demo', text.approvalPending],
  ['STRICT', 'demo', text.onlyRegisteredDevice],
])('%s with the password "%s" is told: %s', async (user, password, message) => {
  expect(await signIn(user, password)).toMatchObject({ message })
})

// The first two are answers that hold no server information, so the address is taken to be wrong;
// a status 500 counts as a server that could not be reached.
test.each([
  ['error page', text.checkServer],
  ['text', text.checkServer],
  ['status 500', expect.stringContaining('The connection to the server failed.')],
] as const)('nothing but a server of the suite gets the password: %s', async (what, message) => {
  await letFail({ what, action: 'GET_SERVER_INFO', message: 'Welcome to our shop' })
  const fetched = vi.spyOn(globalThis, 'fetch')
  expect(await signIn('DEMO')).toEqual({ message, field: 'server' })
  // This is the path of the login request, so its absence from the fetched addresses shows that
  // the sign-in stopped after the question about the server.
  expect(fetched.mock.calls.map(String).join()).not.toContain('AuthenticateServlet')
  fetched.mockRestore()
})

test('without a network the last accepted reply lets the same user in, with the same password', async () => {
  network('POOR')
  expect(await signIn('DEMO')).toMatchObject({ message: text.noStoredReply })
  network('Good')
  expect(await signIn('DEMO')).toBeUndefined()
  network('Signal is POOR')
  // Both values are wiped so that only the offline sign-in can bring them back: the level from the
  // kept reply, the date format from what was kept with it.
  session.user.userLevel = ''
  session.server.applDateTime = ''
  session.application.conApplNm = 'WMS' // chosen after the sign-in
  expect(await signIn('demo')).toBeUndefined()
  expect([session.user.userID, session.user.userLevel, session.server.applDateTime]).toEqual(['DEMO', '1', 'dd-MMM-yyyy'])
  expect(await signIn('DEMO', 'other')).toMatchObject({ message: text.noStoredReply })
  // In hosted mode the connection form goes to the server despite the poor network, so the wrong
  // password now gets the server's refusal instead of noStoredReply.
  session.hostedMode = true
  expect(await signIn('DEMO', 'other')).toMatchObject({ message: text.credentialsRejected })
})

test('without a network a user comes in at each server that has let him in, and dates are written as it wants them', async () => {
  const enter = async (serverUrl: string): Promise<string> => {
    beginSignIn({ userId: 'DEMO', digest: sha256Digest('demo'), serverUrl })
    expect(await authenticate()).toBeUndefined()
    return session.server.applDateTime
  }
  await enter('')
  const message = '<SERVER_INFO><APPL_DATE_FORMAT>MM/dd/yyyy</APPL_DATE_FORMAT></SERVER_INFO>'
  // One server plays two here: the empty address and the page's origin lead to the same place but
  // are kept apart. Only the second gets the other date format.
  await letFail({ what: 'text', action: 'GET_SERVER_INFO', message })
  await enter(location.origin)
  network('POOR')
  expect([await enter(''), await enter(location.origin)]).toEqual(['dd-MMM-yyyy', 'MM/dd/yyyy'])
  expect(localStorage.APPL_DATE_FORMAT).toBe('MM/dd/yyyy')
})

test('a server that can’t be reached keeps nobody out whom it has let in before, though the phone shows a network', async () => {
  expect(await signIn('DEMO')).toBeUndefined()
  // Twice, because each of the two sign-ins below asks for the server information once.
  await letFail({ what: 'status 500', action: 'GET_SERVER_INFO', times: 2 })
  expect([await signIn('DEMO'), session.user.userID]).toEqual([undefined, 'DEMO'])
  // Nothing is kept for this password, so there is no offline path to fall back on and the
  // server's failure is reported.
  expect(await signIn('DEMO', 'other')).toMatchObject({ field: 'server' })
  // As the login of a hotel's network does.
  await letFail({ what: 'error page', action: 'GET_SERVER_INFO' })
  expect([await signIn('DEMO'), session.user.userID]).toEqual([undefined, 'DEMO'])
})

test('whom his server has turned away stays out without a network, too', async () => {
  expect(await signIn('DEMO')).toBeUndefined()
  expect(await signIn('DEMO', 'mistyped')).toMatchObject({ message: text.credentialsRejected })
  network('POOR')
  // The refusal of the mistyped password has not removed what was kept for the right one.
  expect(await signIn('DEMO')).toBeUndefined()
  beginSignIn({ userId: 'DEMO', digest: sha256Digest('demo'), serverUrl: location.origin }) // knows another DEMO
  expect(await authenticate()).toMatchObject({ message: text.noStoredReply })
  network('Good')
  // This time the right password itself is turned down, and that does remove the kept reply.
  await letFail({ what: 'text', action: 'MZLOGIN', message: '<STATUS_CODE>FAILED</STATUS_CODE>' })
  expect(await signIn('DEMO')).toMatchObject({ message: text.authenticationFailed })
  network('POOR')
  expect(await signIn('DEMO')).toMatchObject({ message: text.noStoredReply })
})

test('nobody comes in by the password of a colleague whose code his own begins with', async () => {
  const message = '<Reply><STATUS_CODE>ACCEPTED</STATUS_CODE></Reply>'
  await letFail({ what: 'text', action: 'MZLOGIN', message })
  // The prepared answer serves the first sign-in only and accepts "other"; DEMO then comes in by
  // "demo". Both are now kept, and the longer user ID with "demo" must not find DEMO's reply.
  expect([await signIn('demo@tornholm.example', 'other'), await signIn('DEMO')]).toEqual([undefined, undefined])
  network('POOR')
  expect(await signIn('demo@tornholm.example', 'demo')).toMatchObject({ message: text.noStoredReply })
  expect(await signIn('demo@tornholm.example', 'other')).toBeUndefined()
})

test('a bandwidth plugin that fails without a network keeps nobody from what he has on the phone', async () => {
  expect(await signIn('DEMO')).toBeUndefined()
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = () => Promise.reject('No permission')
  // With the plugin rejecting, the browser's own word that it is offline has to be enough for the
  // kept reply to be used.
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  expect(await signIn('DEMO')).toBeUndefined()
  online.mockRestore()
})

test('what comes in place of a login reply keeps nobody out later', async () => {
  expect(await signIn('DEMO')).toBeUndefined()
  // A reply without a status is neither acceptance nor refusal: the sign-in throws, and the kept
  // reply stays.
  await letFail({ what: 'text', action: 'MZLOGIN', message: '<portal><login>Please sign in</login></portal>' })
  await expect(signIn('DEMO')).rejects.toThrow('No login reply.')
  network('POOR')
  expect(await signIn('DEMO')).toBeUndefined()
})

test('an unknown device is let in by its code', async () => {
  const accepted = signIn('VERIFY')
  const done = page.getByText('Done')
  // An empty field is answered in the dialog itself, without asking the server.
  await done.click()
  await expect.element(dialog).toHaveTextContent(text.enterCode)
  await ok.click()
  await userEvent.keyboard('11111{Enter}')
  await expect.element(dialog).toHaveTextContent(text.wrongCode)
  await ok.click()
  // The wrong 11111 is still in the field but selected, so typing replaces it without a click.
  await userEvent.keyboard('48213{Enter}')
  expect(await accepted).toBeUndefined()
  expect(session.user.userName).toBe('Müge Yıldız-Hansen')
  await expect.element(done).not.toBeInTheDocument()
  network('POOR')
  expect(await signIn('VERIFY')).toBeUndefined()
})

test('whose server wants a code at each sign-in is asked once, but has nothing for a day without a network', async () => {
  const accepted = signIn('VERIFY')
  await page.getByRole('textbox').fill('48213')
  // The reply to the code says VERIFY again, which must not open a second dialog.
  const message = '<Reply><STATUS_CODE>ACCEPTED</STATUS_CODE><DEVICE_STATUS>VERIFY</DEVICE_STATUS></Reply>'
  await letFail({ what: 'text', action: 'MZLOGIN', message })
  await userEvent.keyboard('{Enter}')
  expect(await accepted).toBeUndefined()
  expect(session.user.userID).toBe('VERIFY')
  network('POOR')
  // This comes from a kept reply with empty text: the user is known, but there is nothing to let
  // him in with.
  expect(await signIn('VERIFY')).toMatchObject({ message: 'Poor Network' })
})

test('whose server says no more than that he may come in is the same user each time, however his phone begins his name', async () => {
  // The reply names no user, so the ID as first typed has to serve. After "demo" has been stored,
  // "Demo" must lead back to it and not become a second user.
  const message = '<Root><STATUS_CODE>ACCEPTED</STATUS_CODE><DEVICE_STATUS>null</DEVICE_STATUS><Message>null</Message></Root>'
  await letFail({ what: 'text', action: 'MZLOGIN', message, times: 2 })
  expect(await signIn('demo')).toBeUndefined()
  await storeConnection()
  expect(await signIn('Demo')).toBeUndefined()
  expect(session.user.userID).toBe('demo')
})
