/*
 * Checks the server as clients meet it: signing in, devices and codes, failures on demand, lists
 * for phones, and the socket for messages. Most tests send the client's exchanges and read the
 * replies with its readers, so both sides have to agree on what is written. Instructions such as
 * enter, letFail and push set the scene from outside, and a fresh start after each test clears it.
 * The last test needs no requests: it hands faulty company data to the check and expects one clear
 * message.
 */
import { afterEach, expect, test } from 'vitest'
import { sha256Digest } from '../../kit/texts/digest.ts'
import { dataModelLog, readDataModelLog, scopeFile, scopeFiles } from '../../wire/lookups/dataModels.ts'
import { parseDataModelJsonToOptionMap } from '../../wire/lookups/scopeData.ts'
import { readRefusal } from '../../wire/refusal.ts'
import { applicationGroups } from '../../wire/signIn/applicationGroups.ts'
import { applications, displayLabels } from '../../wire/signIn/applications.ts'
import { changePassword, forgotPassword, verifyForgottenPassword } from '../../wire/signIn/forgottenPassword.ts'
import { type LoginReply, type LoginRequest, login, readLoginReply } from '../../wire/signIn/login.ts'
import { readVerifiedCode, sendOneTimeCode } from '../../wire/signIn/oneTimeCode.ts'
import { selectSite, sites } from '../../wire/signIn/sites.ts'
import { checkCompany } from './checkCompany.ts'
import type { Company } from './company.ts'
import { closeSockets, enter, letFail, nextMessage, push, startAfresh, type Trouble } from './instructions.ts'
import { Days } from './records/Days.ts'
import { Records } from './records/Records.ts'
import { send } from './send.ts'

afterEach(() => startAfresh())

const sitesOfDemo = '/vetra/WebWXPAuthenticateServlet?ACTION=GET_SITES&userId=DEMO'
const textFrom = async (path: string): Promise<string> => (await fetch(path)).text()

/**
 * Signs in with the digest that fits the users of these tests; "more" comes last and can replace
 * the password or the application.
 */
const signIn = async (USER: string, more: Partial<LoginRequest> = {}): Promise<LoginReply> =>
  readLoginReply(await send(login, { USER, PASSWORD: sha256Digest('demo'), action: 'MZLOGIN', conApplNm: 'SFA', device: {}, ...more }))

test('the way in: user, applications, sites', async () => {
  expect(await signIn('demo')).toMatchObject({ STATUS_CODE: 'ACCEPTED', USER_CODE: 'DEMO', USER_LEVEL: '1' })
  const open = await send(applications, { user: 'DEMO', level: '1' })
  expect(open.map(({ code }) => code)).toEqual(['SFA', 'WMS', 'MFG', 'FIN', 'TRV'])
  // The comma, the colon and the angle brackets belong to the text and must come through whole.
  // The last application has no description, which reads as an empty text.
  expect(open.at(-2)?.description).toBe('Finance: invoices, payments and credit limits <Tornholm Holding>')
  expect(open.at(-1)?.description).toBe('')
  const groups = [...(await send(applicationGroups, {}))].map(([name, inside]) => `${name}: ${inside.map(({ code }) => code)}`)
  expect(groups).toEqual(['Sales: SFA', 'Goods: WMS,MFG', 'Office: FIN,TRV'])
  // Signing in for another application changes whose labels the server gives out next.
  await signIn('DEMO', { conApplNm: 'FIN' })
  expect(await send(displayLabels, {})).toBe('FIN,FIN [Finance]')
  const [, cold] = await send(sites, { user: 'DEMO', level: '1' })
  expect(cold).toMatchObject({ code: 'AAR02', description: 'Århus cold store (below < -18 °C)', profileId: 'SALES', city: 'Århus' })
  // The site is sent back just as the list gave it.
  expect(await send(selectSite, { user: 'DEMO', site: cold! })).toBe('true')
})

test('a device lets nobody in before its code was right', async () => {
  expect(await signIn('VERIFY')).toMatchObject({ DEVICE_STATUS: 'VERIFY', USER_NAME: '' })
  // The right password alone has opened no session yet.
  expect(readRefusal(200, await textFrom(sitesOfDemo))).toMatchObject({ kind: 'signed out' })
  const verify = (DEVICE_VER_CODE: string): Promise<string> =>
    send(login, {
      USER: 'VERIFY',
      PASSWORD: sha256Digest('demo'),
      action: 'VERIFY_USER_DEVICE',
      DEVICE_VER_CODE,
      conApplNm: 'SFA',
      device: {},
    })
  expect(await verify('00000')).toContain('INVALID_OTP')
  // The right code is answered with an empty text. It registers the device, but the user still
  // signs in again below.
  expect(await verify('48213')).toBe('')
  expect(await signIn('VERIFY')).toMatchObject({ STATUS_CODE: 'ACCEPTED', DEVICE_STATUS: 'REGISTERED' })
  expect(await send(sites, { user: 'VERIFY', level: '1' })).toHaveLength(2)
  // A registered device doesn't replace the password.
  expect(await signIn('VERIFY', { PASSWORD: sha256Digest('other') })).toMatchObject({ STATUS_CODE: 'REJECTED' })
})

// Each row pairs a trouble that the server can be told to make with the kind that clients read
// from it. Several troubles share a kind, because clients treat them alike.
test.each<[Trouble, string]>([
  ['refused', 'refused'],
  ['shown error', 'errors'],
  ['error', 'errors'],
  ['warning', 'errors'],
  ['exception', 'exception'],
  ['session over', 'signed out'],
  ['invalid access', 'signed out'],
  ['data error', 'errors'],
  ['error page', 'error page'],
  ['status 404', 'failed'],
  ['status 500', 'failed'],
])('told to fail with "%s", the server writes what clients read as "%s"', async (what, kind) => {
  await enter('DEMO')
  await letFail({ what, action: 'GET_SITES' })
  // Another request goes first and is answered as usual: the trouble waits for the action that it
  // was set for.
  expect(await textFrom('/vetra/WebWXPAuthenticateServlet?flag=Y')).toContain('SFA')
  const answer = await fetch(sitesOfDemo)
  expect(readRefusal(answer.status, await answer.text())?.kind).toBe(kind)
})

test('who confirms by a code that it is he chooses a new password, and only that one lets him in', async () => {
  const change = (password: string): Promise<string> => send(changePassword, { user: 'DEMO', password, digest: sha256Digest(password) })
  // Without a confirmed code the change is turned down, however good the new password is.
  expect(await change('Kranich7')).toContain('Please confirm')
  await send(forgotPassword, { user: 'DEMO', appHash: 'standin' })
  // The code is the first word of the message.
  const [code = ''] = (await nextMessage()).split(' ')
  // Somebody else tries the code. How he is answered doesn't matter here; what counts is that it
  // still works for its owner afterwards.
  await send(verifyForgottenPassword, { user: 'SINGLE', code }).catch(() => 'refused')
  expect(await send(verifyForgottenPassword, { user: 'DEMO', code })).toEqual({ minPwdLen: '4' })
  // The confirmation outlasts refusals: the password in use and one with the employee's details
  // are turned down, and the third is taken without a new code.
  expect([await change('demo'), await change('E1042xyz'), await change('Kranich7')]).toEqual([
    'PWD_EXIST',
    'PWD_USES_EMP_DETAILS',
    'UPDATED',
  ])
  // From now on the old password, which signIn sends by default, is refused.
  expect(await signIn('DEMO')).toMatchObject({ STATUS_CODE: 'REJECTED' })
  expect(await signIn('DEMO', { PASSWORD: sha256Digest('Kranich7') })).toMatchObject({ STATUS_CODE: 'ACCEPTED' })
})

test('a code to his mobile number signs its owner in, once', async () => {
  // A number that belongs to no user gets no code.
  expect(await send(sendOneTimeCode, { mobile: '123', appHash: '' })).toMatchObject({ kind: 'refused' })
  expect(await send(sendOneTimeCode, { mobile: '+45 70102030', appHash: '' })).toEqual({ kind: 'sent' })
  const [OTP = ''] = (await nextMessage()).split(' ')
  // The request names neither user nor password; the server finds both from the code.
  const verify = async (): Promise<unknown> =>
    readVerifiedCode(await send(login, { action: 'VERIFY_OTP', OTP, conApplNm: 'SFA', device: {} }))
  expect(await verify()).toMatchObject({ kind: 'accepted', user: 'DEMO', digest: sha256Digest('demo') })
  expect(await send(sites, { user: 'DEMO', level: '1' })).toHaveLength(4)
  // The same code a second time is refused, since its first use has spent it.
  expect(await verify()).toMatchObject({ kind: 'refused' })
})

test('a lost answer fails once, and the request is not sent again behind our back', async () => {
  await enter('DEMO')
  await letFail({ what: 'lost answer' })
  // If something sent the request again unseen, the second try would be answered and nothing would
  // be thrown here.
  await expect(textFrom(sitesOfDemo)).rejects.toThrow()
  // The trouble is used up by one request, so the same one now succeeds.
  expect(await textFrom(sitesOfDemo)).toContain('CPH01')
})

test('phones are told which lists they may keep, and get them', async () => {
  await enter('DEMO')
  const { log, objects } = await send(dataModelLog, {})
  expect(objects.split(',')).toContain('sales_order')
  expect(readDataModelLog(log).map(({ dataModelName }) => dataModelName)).toEqual([
    'brand',
    'contact',
    'customer',
    'employee',
    'item',
    'tax',
    'wine',
  ])
  // Without parameters for its scope the list comes as a single file, whose path the next exchange
  // needs.
  const { files } = await send(scopeFiles, { name: 'customer', scopeParameters: '' })
  expect(files).toHaveLength(1)
  // The options lead from the text that is shown to the code, and accents come through unharmed.
  expect(parseDataModelJsonToOptionMap(await send(scopeFile, { path: files[0]! }))).toContainEqual(['Café Grünwald', 'C1015'])
})

test('a user hears his own room, as long as the socket is open', async () => {
  await enter('DEMO')
  const socket = new WebSocket('/vetra/sessionpushnotification/DEMO?IS_LOCAL_CONN=false')
  // An event that comes while nobody listens is lost. So the promise is made before the step that
  // causes the event, and awaited after it.
  const next = (event: string): Promise<Event> => new Promise((come) => socket.addEventListener(event, come, { once: true }))
  await next('open')
  const heard = next('message')
  // The message is pushed as an object and heard as its JSON text.
  await push({ room: 'DEMO', message: { type: 'SUMMARY', data: 'x' } })
  expect(await heard).toMatchObject({ data: '{"type":"SUMMARY","data":"x"}' })
  // Listening starts before the sockets are closed, for the same reason.
  const closed = next('close')
  await closeSockets()
  await closed
  // DEMO is still the one signed in, so the room of another user ends in an error. Were it opened,
  // this promise would not settle and the test would run out of time.
  const stranger = new WebSocket('/vetra/sessionpushnotification/SINGLE')
  await new Promise((come) => stranger.addEventListener('error', come, { once: true }))
})

/**
 * Cases about menus and objects bring this user along, because a company without users is a
 * mistake of its own.
 */
const users = [
  { code: 'A', password: 'a', name: 'A', employee: 'A', type: 'E', language: 'en', level: '1', profile: 'A', applications: [], sites: [] },
]
/**
 * A key needs "protect", or the object would be refused for that and not for the mistake that is
 * tested.
 */
const key = { name: 'no', key: true, protect: '1' }
const order = { code: 'order', title: 'Orders', type: 'T', forms: [{ title: 'Order', rows: 1, columns: [key] }] }
/**
 * Keeps the sound key column and adds one other, so that the added column is what the message is
 * about.
 */
const orderWith = (column: object): object => ({ ...order, forms: [{ ...order.forms[0], columns: [key, column] }] })

// Each case gives just the parts of a company that differ from the empty one below, and the
// message that must come of it.
test.each([
  [{ users: [{ code: 'A', pasword: 'x' }] }, 'users.json: "A" has "pasword", which means nothing here.'],
  [{ sites: {} }, 'sites.json: expected a list.'],
  [{}, 'users.json: nobody is there who could sign in.'],
  [{ applications: [{ code: 'A', description: 'Bread, cakes' }] }, 'applications.json: "A" needs a label without commas.'],
  [{ users, menus: { A: [{ object: 'order' }] } }, 'menus.json: "A" has "order", which the folder of objects doesn\'t list.'],
  [
    { users, objects: [{ ...order, forms: [{ ...order.forms[0], rows: '3' }] }] },
    '"rows" of "Order" must be a whole number, or lists of values.',
  ],
  [
    { users, objects: [{ ...order, actions: [{ title: 'Close', refuse: { 'state = 1': 'No' } }] }] },
    '"state = 1" can\'t be read from "= 1" on.',
  ],
  [{ users, objects: [orderWith({ name: 'code', key: true })] }, '"code" needs "protect": the server gives out the keys.'],
  [{ users, objects: [orderWith({ name: 'city', value: { count: 2 } })] }, '"city" is made of form 2, and there is none.'],
  [
    { users, objects: [orderWith({ name: 'city', value: { after: 'day', days: [1, 2] } })] },
    'a value names "day", which is no column of its form.',
  ],
  [{ users, objects: [orderWith({ name: 'city', value: '{no.city}' })] }, '"{no.city}" can\'t be had, because "no" names no records.'],
])('a mistake in a company is told in one line', (files, message) => {
  const company = { name: 'A', dateFormat: 'd', dateTimeFormat: 'd', build: '1', pageSize: 1, minPasswordLength: 1 }
  const lists = { applications: [], sites: [], objects: [], users: [], dataModels: [], towns: [], inbox: [], groups: [], circles: [] }
  const dashboards = { pages: {}, reports: [], sources: [], lists: {} }
  const surveys = { surveys: [], agreed: [] }
  const assistant = { greeting: { text: 'Hello' }, unknown: { text: 'What?' }, intents: [] }
  // The type demands every part of a company but lets each have a wrong shape. The case's own
  // files are spread last, so that they replace the empty ones.
  const whole: Record<keyof Company, unknown> = {
    company,
    menus: {},
    dashboards,
    surveys,
    assistant,
    invitations: { licences: {}, lists: {}, sent: [] },
    fieldForce: {},
    ...lists,
    ...files,
  }
  // Other records and the map must not be asked for. A call would throw a different message and so
  // fail the case.
  const others = (): never => expect.unreachable()
  const noMap = { positionIn: others, routeFrom: others }
  // Some mistakes may show only when records are made from an object, so both steps run inside the
  // function. In a case without objects there is nothing to make, and the check itself has to
  // throw. The expected text may be a part of the message.
  expect(() => checkCompany(whole).objects.map((object) => new Records(object, new Days('d'), noMap, others))).toThrow(message)
})
