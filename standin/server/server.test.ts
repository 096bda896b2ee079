import { afterEach, expect, test } from 'vitest'
import { sha256Digest } from '../../kit/digest.ts'
import { readLoginReply } from '../../wire/login.ts'
import { readRefusal } from '../../wire/refusal.ts'
import { type Company, checkCompany } from './company.ts'
import { closeSockets, enter, letFail, push, startAfresh, type Trouble } from './orders.ts'

afterEach(() => startAfresh())

const sites = '/vetra/WebWXPAuthenticateServlet?ACTION=GET_SITES&userId=DEMO'
const textFrom = async (path: string): Promise<string> => (await fetch(path)).text()

async function signIn(USER: string, action = 'MZLOGIN', more: Record<string, string> = {}) {
  const body = new URLSearchParams({ USER, PASSWORD: sha256Digest('demo'), isSHA256Appld: 'true', action, conApplNm: 'SFA', ...more })
  const { STATUS_CODE, DEVICE_STATUS } = readLoginReply(await (await fetch('/vetra/AuthenticateServlet?', { method: 'POST', body })).text())
  return `${STATUS_CODE} ${DEVICE_STATUS}`.trim()
}

test('a device lets nobody in before its code was right', async () => {
  expect(await signIn('VERIFY')).toBe('ACCEPTED VERIFY')
  expect(readRefusal(200, await textFrom(sites))).toMatchObject({ kind: 'signed out' })
  expect(await signIn('VERIFY', 'VERIFY_USER_DEVICE', { DEVICE_VER_CODE: '00000' })).toBe('ACCEPTED INVALID_OTP')
  expect(await signIn('VERIFY', 'VERIFY_USER_DEVICE', { DEVICE_VER_CODE: '48213' })).toBe('ACCEPTED REGISTERED')
  expect(await textFrom(sites.replace('DEMO', 'VERIFY'))).toContain('HAM04')
  expect(await signIn('VERIFY', 'MZLOGIN', { PASSWORD: sha256Digest('other') })).toBe('REJECTED')
})

test.each<[Trouble, string]>([
  ['refused', 'refused'],
  ['shown error', 'errors'],
  ['error', 'errors'],
  ['warning', 'errors'],
  ['exception', 'exception'],
  ['session over', 'signed out'],
  ['invalid access', 'invalid access'],
  ['data error', 'errors'],
  ['error page', 'error page'],
  ['status 500', 'failed'],
])('told to fail with "%s", the server writes what clients read as "%s"', async (what, kind) => {
  await enter('DEMO')
  await letFail({ what, action: 'GET_SITES' })
  expect(await textFrom('/vetra/WebWXPAuthenticateServlet?flag=Y')).toContain('SFA')
  const answer = await fetch(sites)
  expect(readRefusal(answer.status, await answer.text())?.kind).toBe(kind)
})

test('a lost answer fails once, and the request is not sent again behind our back', async () => {
  await enter('DEMO')
  await letFail({ what: 'lost answer' })
  await expect(textFrom(sites)).rejects.toThrow()
  expect(await textFrom(sites)).toContain('CPH01')
})

test('a user hears his own room, as long as the socket is open', async () => {
  await enter('DEMO')
  const socket = new WebSocket('/vetra/sessionpushnotification/DEMO?IS_LOCAL_CONN=false')
  const next = (event: string): Promise<Event> => new Promise((come) => socket.addEventListener(event, come, { once: true }))
  await next('open')
  const heard = next('message')
  await push({ room: 'DEMO', message: { type: 'SUMMARY', data: 'x' } })
  expect(await heard).toMatchObject({ data: '{"type":"SUMMARY","data":"x"}' })
  const closed = next('close')
  await closeSockets()
  await closed
  const stranger = new WebSocket('/vetra/sessionpushnotification/SINGLE')
  await new Promise((come) => stranger.addEventListener('error', come, { once: true }))
})

test.each([
  [{ users: [{ code: 'A', pasword: 'x' }] }, 'users.json: "A" has "pasword", which means nothing here.'],
  [{ sites: {} }, 'sites.json: expected a list.'],
  [{}, 'users.json: nobody is there who could sign in.'],
  [{ applications: [{ code: 'A', description: 'Bread, cakes' }] }, 'applications.json: "A" needs a label without commas.'],
])('a mistake in a company is told in one line', (files, message) => {
  const company = { name: 'A', dateFormat: 'd', dateTimeFormat: 'd', build: '1', pageSize: 1, minPasswordLength: 1 }
  const whole: Record<keyof Company, unknown> = { company, applications: [], sites: [], objects: [], users: [], ...files }
  expect(() => checkCompany(whole)).toThrow(message)
})
