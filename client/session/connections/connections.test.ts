/*
 * Checks under which key a connection is kept on the device, when two sign-ins count as the same
 * one, and when kept replies are asked for anew. Each case begins a sign-in with a record and lets
 * storeConnection write it, after which the prefix in the session tells which connection is
 * current. An edit starts from that prefix, so the order of the stores matters to the keys that
 * are expected.
 */
import { beforeEach, expect, test } from 'vitest'
import { phone } from '../../../standin/phone/phone.ts'
import { enter } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { sites } from '../../../wire/signIn/sites.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { beginSignIn, signIn } from '../signIn.ts'
import { checkBuildVersion, isStored, storeConnection, storedConnections } from './connections.ts'
import type { StoredConnection } from './StoredConnection.ts'

/**
 * The application is set in the session as well: storeConnection makes the key from there, but
 * finds a connection again by the name in its record, so the two must agree.
 */
const store = async (record: StoredConnection, connection?: 'edit'): Promise<void> => {
  session.application.conApplNm = record.selectedAppName ?? ''
  beginSignIn({ record, connection })
  await storeConnection()
}
const renee = { curUser: 'RENEE', curServerIP: 'tornholm.example', selectedAppName: 'SFA' }
const soren = { curUser: 'SOREN', curServerIP: 'aarhus.example:8443', selectedAppName: 'MFG' }

beforeEach(async () => {
  openStartPage()
  // Storing a connection also writes this build number beside it, so it must be set before the
  // first store.
  session.user.buildNo = '24.3.1'
  localStorage.clear()
})

test('a stored connection is found again, whatever its names are made of', async () => {
  const record = { ...soren, selectedSiteDescr: ' Hamburg, {Halle 3} = "Süd" 100 % ', curAppDesc: 'Roastery & <Søn>' }
  await store(renee)
  await store(record)
  // The second store finds the user's own key and writes over it: the counter rises to 3, yet
  // there are only two connections.
  await store(record)
  // The keys come sorted, so MFG stands before SFA although it was stored later.
  expect([...(await storedConnections())]).toEqual([
    ['h:MFG', record],
    ['h:SFA', renee],
  ])
  expect(await Promise.all(['counter', 'curConnection', '/h:MFG./BUILD_NO'].map((key) => ZynStorage.getItem(key)))).toEqual([
    '3',
    '/h:MFG./',
    '24.3.1',
  ])
})

test('who shares a phone takes nobody’s connection away, and comes back to his own', async () => {
  const müge = { ...renee, curUser: 'Müge' }
  // RENEE holds the plain key h:SFA, so Müge gets h:SFA@MÜGE. The third store differs only in
  // capitals, finds that same key and replaces the spelling in the record.
  for (const record of [renee, müge, { ...müge, curUser: 'MÜGE' }]) await store(record)
  const prefix = session.connectionKeyPrefix
  await store({ ...renee, selectedSiteCode: 'CPH01' })
  expect([prefix, session.connectionKeyPrefix]).toEqual(['/h:SFA@MÜGE./', '/h:SFA./'])
  expect([...(await storedConnections()).values()]).toEqual([
    { ...renee, selectedSiteCode: 'CPH01' },
    { ...müge, curUser: 'MÜGE' },
  ])
})

test('a namesake at another server has a connection of his own; whoever changes the server of his keeps it', async () => {
  const [here, there, moved] = ['one.example', 'two.example', 'three.example'].map((curServerIP) => ({ ...renee, curServerIP }))
  for (const record of [here!, there!]) await store(record)
  // The edit concerns the connection stored last, h:SFA@RENEE. User and application are unchanged,
  // so it keeps its key and only the server in it becomes three.example.
  await store(moved!, 'edit')
  // By now no record names two.example, and both shorter keys are taken, so the server is added to
  // the key as well.
  await store(there!)
  expect([...(await storedConnections())]).toEqual([
    ['h:SFA', here],
    ['h:SFA@RENEE', moved],
    ['h:SFA@RENEE@two.example', there],
  ])
})

// The second case takes its user and server from one stored connection and its application from
// the other: the parts are known, but not together in one record.
test.each([
  ['the same connection', soren, true],
  ['user, server and application of different ones', { ...renee, selectedAppName: 'MFG' }, false],
  ['another server', { ...soren, curServerIP: 'tornholm.example' }, false],
])('%s is stored already: %o %s', async (_, wanted, known) => {
  await store(renee)
  await store(soren)
  signIn.connection = 'new'
  expect(await isStored(wanted)).toBe(known)
  signIn.connection = 'edit' // of the one that was used last
  // SOREN's connection was stored last and is left out of the comparison, so even the first case
  // finds nothing.
  expect(await isStored(wanted)).toBe(false)
  expect(await isStored(renee)).toBe(true)
  signIn.hosted = true
  // In hosted mode the server isn't compared, so a record without one still matches.
  expect(await isStored({ ...renee, curServerIP: '' })).toBe(true)
})

test.each([
  ['of a connection', true, connectionKey],
  ['of a user without connections', false, connectionKey],
  ['of a user, whatever his connection', true, String],
])(
  'after a new build of the server, or from another one, a kept reply %s is asked for anew, once, and serves until then',
  async (_, has, keyOf) => {
    await enter('DEMO')
    session.page.userConnections = has
    await store(renee)
    // Tells whether the answer came from the device instead of the server.
    const isStoredReply = async (): Promise<unknown> => {
      const answer = await ask(sites, { user: 'DEMO', level: '1' }, { keep: keyOf('sites') })
      return answer.kind === 'reply' && answer.stored
    }
    expect([await isStoredReply(), await isStoredReply()]).toEqual([false, true])
    // The first one after the update was let in without a word of the build.
    for (const build of ['', '24.4.0']) {
      session.user.buildNo = build
      await checkBuildVersion()
    }
    phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'POOR'
    // The reply is outdated already, but over a poor network the old one still serves.
    expect(await isStoredReply()).toBe(true)
    phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
    expect([await isStoredReply(), await isStoredReply()]).toEqual([false, true])
    // The build is remembered by now, so a second check with the same one outdates nothing.
    await checkBuildVersion()
    expect(await isStoredReply()).toBe(true)
    // The build stays the same here; the changed server alone makes storeConnection outdate the
    // replies.
    await store({ ...renee, curServerIP: 'aarhus.example' }, 'edit')
    expect([await isStoredReply(), await isStoredReply()]).toEqual([false, true])
  },
)
