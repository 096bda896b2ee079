import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { sha256Digest } from '../../kit/digest.ts'
import { phone } from '../../standin/phone/phone.ts'
import { enter, letFail, startAfresh } from '../../standin/server/instructions.ts'
import { openStartPage } from '../../tools/openStartPage.ts'
import { sites } from '../../wire/signIn/sites.ts'
import { type Answer, ask } from '../core/requests/ask.ts'
import { session } from '../core/session.ts'
import { authenticate } from './authenticate.ts'
import { beginSignIn } from './signIn.ts'

const network = (quality: string): void => void Object.assign(phone.answers, { 'AppNetworkBandwidth.checkBandwidth': quality })

async function signIn(): Promise<void> {
  beginSignIn({ userId: 'DEMO', digest: sha256Digest('demo') })
  expect(await authenticate()).toBeUndefined()
}
const askSites = (): Promise<Answer<unknown>> => ask(sites, { user: 'DEMO', level: '1' })

/** A colleague has had the phone before him, and could not sign out. */
async function comeInUnderground(): Promise<void> {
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
  vi.spyOn(AbortSignal, 'timeout').mockImplementationOnce(() => AbortSignal.abort())
  expect(await askSites()).toMatchObject({ kind: 'failed', status: 0 })
  expect((await Promise.all([askSites(), askSites()])).map(({ kind }) => kind)).toEqual(['reply', 'reply'])
})

test('a password that has changed meanwhile is sent once, and nothing else is', async () => {
  await comeInUnderground()
  await letFail({ what: 'text', action: 'MZLOGIN', message: '<LoginReply><STATUS_CODE>REJECTED</STATUS_CODE></LoginReply>' })
  const fetched = vi.spyOn(globalThis, 'fetch')
  for (const _ of [1, 2]) {
    const answer = askSites()
    await page.getByRole('alertdialog').getByRole('button').click()
    expect(await answer).toEqual({ kind: 'not sent', why: 'signed out' })
  }
  expect(fetched.mock.calls.filter(([address]) => String(address).includes('/vetra/'))).toHaveLength(1)
})
