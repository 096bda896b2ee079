import { expect, test } from 'vitest'
import { sha256Digest } from '../../kit/texts/digest.ts'
import type { Exchange } from '../exchange.ts'
import { explorer } from '../menus/explorer.ts'
import { favourites } from '../menus/favourites.ts'
import { menuDetails } from '../menus/menuDetails.ts'
import { readEnd } from '../readEnd.ts'
import { applicationGroups } from './applicationGroups.ts'
import { applications } from './applications.ts'
import { verifyForgottenPassword } from './forgottenPassword.ts'
import { readDeviceCheck, readLoginReply, resumeSession } from './login.ts'
import { readVerifiedCode } from './oneTimeCode.ts'
import { serverInfo } from './serverInfo.ts'
import { signOut } from './signOut.ts'
import { selectSite, sites } from './sites.ts'

const guestNetwork = '<?xml version="1.0"?>\n<html xmlns="http://www.w3.org/1999/xhtml"><body>Welcome to our hotel</body></html>'
const endOf = (exchange: Exchange<never, unknown>, text: string): unknown => readEnd(exchange, { status: 200, text })

test.each<[Exchange<never, unknown>, string, unknown]>([
  [sites, '<Site><code>CPH01</code></Site>', [expect.objectContaining({ code: 'CPH01' })]],
  [sites, '', []],
  [sites, '<Sites/>', []],
  [
    applicationGroups,
    '<APPL_GROUP name="Sales"><a><code>SFA</code></a></APPL_GROUP>',
    new Map([['Sales', [{ code: 'SFA', description: '' }]]]),
  ],
  [verifyForgottenPassword, '<minPwdLen> 8 </minPwdLen>', { minPwdLen: '8' }],
  [verifyForgottenPassword, '<Reply/>', { minPwdLen: '' }],
  [menuDetails, '<detail><descr>Orders</descr><objType>T</objType></detail>', { title: 'Orders', type: 'T' }],
  [serverInfo, 'SERVER_INFO', { APPL_DATE_FORMAT: '', APPL_DATETIME_FORMAT: '' }],
  [
    serverInfo,
    '<a><SERVER_INFO/><APPL_DATE_FORMAT>dd/MM/yy</APPL_DATE_FORMAT></a>',
    { APPL_DATE_FORMAT: 'dd/MM/yy', APPL_DATETIME_FORMAT: '' },
  ],
  [explorer, '<entry><title>Orders</title></entry>', [expect.objectContaining({ title: 'Orders' })]],
  [favourites, '', []],
  [selectSite, '', ''],
  [applications, '', []],
  [
    applications,
    'SFA[Sales Force, Europe],FIN[null]',
    [
      { code: 'SFA', description: 'Sales Force, Europe' },
      { code: 'FIN', description: '' },
    ],
  ],
  [resumeSession, 'true', true],
  [resumeSession, '<Reply><STATUS_CODE>ACCEPTED</STATUS_CODE></Reply>', true],
  [resumeSession, '<Reply><STATUS_CODE>REJECTED</STATUS_CODE></Reply>', false],
  [resumeSession, 'Invalid password', false],
  [signOut, guestNetwork, guestNetwork],
])('%o takes %s', (exchange, text, reply) => expect(endOf(exchange, text)).toEqual({ kind: 'reply', reply }))

test.each([applications, sites, applicationGroups, menuDetails, serverInfo, explorer, favourites, selectSite])(
  'a guest network is no reply to %o',
  (exchange) => {
    expect(endOf(exchange, guestNetwork)).toMatchObject({ kind: 'unknown' })
  },
)

test('a server that says nothing has no menu for the one that the phone keeps', () => {
  expect(endOf(explorer, '')).toEqual({ kind: 'unknown' })
})

test('a login reply speaks of the user or of his device; nothing else is taken for a refusal', () => {
  expect(readLoginReply('<a><b><STATUS_CODE>\n ACCEPTED\n</STATUS_CODE></b></a>')).toMatchObject({ STATUS_CODE: 'ACCEPTED', USER_CODE: '' })
  expect(readLoginReply('<DEVICE_STATUS>PENDING</DEVICE_STATUS>')).toMatchObject({ DEVICE_STATUS: 'PENDING' })
  for (const text of ['', 'true', '<Reply/>', guestNetwork]) expect(() => readLoginReply(text), text).toThrow('No login reply.')
})

const accepted = '<Reply><STATUS_CODE>ACCEPTED</STATUS_CODE></Reply>'
test.each(['Stocktaking until 14:00', '<h1>Please sign in</h1>'])('neither a device nor a session is accepted by %s', (text) => {
  expect(() => readDeviceCheck(text)).toThrow()
  expect(endOf(resumeSession, text)).not.toEqual({ kind: 'reply', reply: true })
})

test.each([
  ['<DEVICE_STATUS>INVALID_OTP</DEVICE_STATUS>', true, ''],
  ['INVALID_OTP', true, ''],
  ['<Reply><status>INVALID_OTP</status></Reply>', true, ''],
  ['', false, ''],
  ['<Reply><DEVICE_STATUS>REGISTERED</DEVICE_STATUS></Reply>', false, ''],
  [accepted, false, accepted],
])('%j is an answer to the code of a device', (text, isWrong, login) => expect(readDeviceCheck(text)).toEqual({ isWrong, login }))

test.each(['demo', 'demo\r\n', sha256Digest('demo')])('from a password that comes as %j only its digest goes on', (password) => {
  expect(readVerifiedCode(`${accepted}~SEP~DEMO~SEPE~${password}`)).toMatchObject({ user: 'DEMO', digest: sha256Digest('demo') })
})
