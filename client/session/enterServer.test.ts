import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../kit/ofUser.ts'
import { sha256Digest } from '../../kit/texts/digest.ts'
import { phone } from '../../standin/phone/phone.ts'
import { enter, letFail, startAfresh } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { applicationGroups } from '../../wire/signIn/applicationGroups.ts'
import { sites } from '../../wire/signIn/sites.ts'
import { hear } from '../core/news.ts'
import { type Answer, ask } from '../core/requests/ask.ts'
import { heldRequests } from '../core/requests/heldRequests.ts'
import { session } from '../core/session.ts'
import { authenticate } from './login/authenticate.ts'
import { logInTo } from './login/logInTo.ts'
import { beginSignIn, signIn as form } from './signIn.ts'

/**
 * Taken before a test spies on `fetch`; a spy that called `globalThis.fetch` to pass a request on
 * would call itself.
 */
const original = globalThis.fetch

const network = (quality: string): void => void Object.assign(phone.answers, { 'AppNetworkBandwidth.checkBandwidth': quality })

async function signIn(): Promise<void> {
  beginSignIn({ userId: 'DEMO', digest: sha256Digest('demo') })
  expect(await authenticate()).toBeUndefined()
}
const askSites = (): Promise<Answer<unknown>> => ask(sites, { user: 'DEMO', level: '1' })

/** A colleague has had the phone before him, and could not sign out. */
async function comeInUnderground(): Promise<void> {
  // The order matters. The first sign-in goes through online and leaves what the offline one goes
  // by; then the server's session becomes that of SINGLE. DEMO comes in again while the network is
  // poor, and only after that is it good, so his late sign-in is still due.
  openStartPage()
  await startAfresh()
  session.application.conApplNm = 'SFA'
  network('Good')
  await signIn()
  await enter('SINGLE')
  network('POOR')
  await signIn()
  network('Good')
}

test('who has come in without a network is signed in at the server before his first request, also where a colleague still is', async () => {
  await comeInUnderground()
  // The time limit of the late sign-in has run out before it starts, so the request fails with
  // status 0 instead of going out under the colleague's session.
  vi.spyOn(AbortSignal, 'timeout').mockImplementationOnce(() => AbortSignal.abort())
  expect(await askSites()).toMatchObject({ kind: 'failed', status: 0 })
  // A guest network wants to see its own page first.
  await letFail({ what: 'text', action: 'MZLOGIN', message: '<html><body>Welcome to our hotel</body></html>' })
  expect(await askSites()).toMatchObject({ kind: 'failed', status: 0 })
  expect((await Promise.all([askSites(), askSites()])).map(({ kind }) => kind)).toEqual(['reply', 'reply'])
})

test('a late sign-in brings what any other does, and the next day without a network goes by it', async () => {
  await comeInUnderground()
  const heard = vi.fn()
  const until = new AbortController()
  hear('signed in late', heard, until.signal)
  const now =
    '<USER_CODE>DEMO</USER_CODE><USER_LEVEL>7</USER_LEVEL><GEO_POS_OPTION>2</GEO_POS_OPTION><buildNo>99</buildNo><Message>Stocktaking on Friday</Message>'
  await letFail({ what: 'text', action: 'MZLOGIN', message: `<Reply><STATUS_CODE>ACCEPTED</STATUS_CODE>${now}</Reply>` })
  // The reply arrives while the server's message is still unread, for `settleOnline` isn't
  // awaited. Waiting for the dialog first would hide a request that hangs on it.
  expect((await ask(applicationGroups, {})).kind).toBe('reply')
  const dialog = page.getByRole('alertdialog')
  await expect.element(dialog).toHaveTextContent('Stocktaking on Friday')
  await dialog.getByRole('button').click()
  until.abort()
  const known = (): string[] => [session.user.userLevel, session.position.GEO_POS_OPTION, session.user.buildNo]
  expect([known(), heard.mock.calls.length]).toEqual([['7', '2', '99'], 1])
  forgetUser()
  network('POOR')
  await signIn()
  network('Good')
  // These values can come only from the late reply, which `keepReply` has put in the place of the
  // earlier one.
  expect(known()).toEqual(['7', '2', '99'])
  session.position.GEO_POS_OPTION = '0'
})

test('where the network says nothing only the first request waits for it, and the sign-in goes on', async () => {
  await comeInUnderground()
  const patience = new AbortController()
  // The first limit has run out already, which marks the network as silent. The second lasts until
  // `patience` is aborted, so the second request can come back only by the short wait of 2000 ms,
  // while its sign-in is still open.
  vi.spyOn(AbortSignal, 'timeout')
    .mockImplementationOnce(() => AbortSignal.abort())
    .mockImplementationOnce(() => patience.signal)
  await letFail({ what: 'no answer', action: 'MZLOGIN' })
  for (const _ of ['waits', 'goes on']) expect(await askSites()).toMatchObject({ kind: 'failed', status: 0 })
  patience.abort()
  await expect.poll(async () => (await askSites()).kind).toBe('reply')
})

test('who signs in next waits until a late sign-in has been answered, and the session stays his', async () => {
  await comeInUnderground()
  Object.assign(form.record, { selectedSiteCode: 'CPH01' })
  await letFail({ what: 'late', action: 'MZLOGIN', ms: 700 })
  const sent: string[] = []
  const fetched = vi.spyOn(globalThis, 'fetch')
  fetched.mockImplementation(async (...request) => {
    const what = /USER=\w+|SET_SELECTED_SITE_CODE/.exec(String(request[1]?.body ?? request[0]))?.[0] ?? ''
    if (what) sent.push(what)
    const answer = await original(...request)
    if (what) sent.push(`${what} answered`)
    return answer
  })
  const late = askSites()
  // Once the sign-in has left it can't be called back; `endVisit` has to wait for its answer.
  await vi.waitUntil(() => sent.includes('USER=DEMO'))
  const who = { userId: 'SINGLE', digest: sha256Digest('demo'), serverUrl: '' }
  expect(await logInTo({ ...who, application: 'MFG', deviceType: 'Mobile' })).toBeUndefined()
  expect(await late).toEqual({ kind: 'not sent', why: 'signed out' })
  // SINGLE is sent only after DEMO has been answered, or the late sign-in could take the session
  // from him. No SET_SELECTED_SITE_CODE appears, though a site is set: the visit is over, so
  // `signInLate` stops before `enterSite`.
  expect(sent).toEqual(['USER=DEMO', 'USER=DEMO answered', 'USER=SINGLE', 'USER=SINGLE answered'])
  expect([session.user.userID, form.offline]).toEqual(['SINGLE', false])
  fetched.mockRestore()
  // `endVisit` holds requests until `land` releases them, and no test here lands.
  heldRequests.release()
})

test('a password that has changed meanwhile is sent once, and nothing else is', async () => {
  await comeInUnderground()
  await letFail({ what: 'text', action: 'MZLOGIN', message: '<STATUS_CODE>REJECTED</STATUS_CODE>' })
  const fetched = vi.spyOn(globalThis, 'fetch')
  // The first round sends the password and notes the visit as refused; the second is turned away
  // before anything is sent. Hence two dialogs, but one request.
  for (const _ of [1, 2]) {
    const answer = askSites()
    await page.getByRole('alertdialog').getByRole('button').click()
    expect(await answer).toEqual({ kind: 'not sent', why: 'signed out' })
  }
  expect(fetched.mock.calls.filter(([address]) => String(address).includes('/vetra/'))).toHaveLength(1)
  // The server has accepted it since.
  for (const quality of ['Good', 'POOR']) {
    network(quality)
    const who = { userId: 'DEMO', digest: sha256Digest('demo'), serverUrl: '' }
    expect(await logInTo({ ...who, application: 'SFA', deviceType: 'Mobile' })).toBeUndefined()
  }
  network('Good')
  heldRequests.release()
  expect((await askSites()).kind).toBe('reply')
})
