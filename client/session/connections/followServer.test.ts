/*
 * Follows a user who corrects the server address of his connection, and checks that his queued
 * visit, its photo and his PIN are found where they should be. Each case signs in at the first
 * address, leaves things there, then edits the connection to lead to the second. Queue and files
 * are looked up by the owner of the moment, so finding them after the edit proves that they have
 * moved.
 */
import { expect, test } from 'vitest'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { openEmptyPhone } from '../../../tools/openEmptyPhone.ts'
import { session } from '../../core/session.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { currentOwner } from '../../offline/queue/owner.ts'
import { listed, store } from '../../offline/queue/queue.ts'
import { setPin, storedPin } from '../credentials/pin.ts'
import { logInTo } from '../login/logInTo.ts'
import { type SignIn, signIn } from '../signIn.ts'
import { storeConnection, storedConnections } from './connections.ts'
import { prefixOf } from './StoredConnection.ts'

const [first, second] = ['http://first.example', 'http://second.example']
const { fetch } = globalThis
globalThis.fetch = (address, request) => fetch(String(address).replace(/^http:\/\/\w+\.example/, ''), request)

/**
 * Signs in and stores the connection, as far as choosing the site would bring a user. logInTo
 * gives undefined when nothing went wrong.
 */
async function connect(serverUrl: string, application: string, connection?: SignIn['connection']): Promise<void> {
  const who = { userId: 'DEMO', digest: sha256Digest('demo'), serverUrl, connection }
  expect(await logInTo({ ...who, application, deviceType: 'Mobile' })).toBeUndefined()
  signIn.record.selectedAppName = application
  await storeConnection()
}

test.each([
  ['a new address', []],
  ['the address of another connection', ['WMS']],
])('who corrects the server of a connection finds there what waits for it, also the photos: %s', async (_, others) => {
  await openEmptyPhone()
  await connect(first, 'SFA')
  await setPin('DEMO', first, '4711')
  const photo = await ContentCache.addFileRecord({ content: new Blob(['x']), file_name: 'a.jpg', obj_name: 'visit', file_type: 'jpg' })
  const finish = { object: 'visit', form: 1, formType: '', editorId: 'DEMO1', mode: 'A', keys: '', details: '', forced: false } as const
  // The owner is taken while the first address is in use, so the visit belongs to that server
  // until it is moved.
  const visit = { finish, objectType: 'T', title: '', key: '', objectKey: '', savedAt: 1, attachments: [photo], owner: currentOwner() }
  await offlineStore.change((queue) => store(queue, visit))
  for (const application of others) await connect(second, application)

  // An edit starts from the current prefix. After the sign-in to WMS that would be h:WMS, and SFA
  // at the second address would get a new key instead of changing h:SFA.
  session.connectionKeyPrefix = prefixOf('h:SFA')
  await connect(second, 'SFA', 'edit')
  expect((await storedConnections()).get('h:SFA')?.currhostUrl).toBe(second)
  // currentOwner now names the second address, so an entry left with the first owner wouldn't be
  // listed.
  const [entry] = listed(offlineStore.queue, currentOwner())
  const found = await ContentCache.find(entry?.attachments ?? [], 'a.jpg')
  expect(await found?.text()).toBe('x')
  // His PIN goes along, but not to where he may have one.
  const hasPins = [Boolean(await storedPin('DEMO', first)), Boolean(await storedPin('DEMO', second))]
  // With WMS at the second address he is known there already, and his PIN stays behind at the
  // first.
  expect(hasPins).toEqual(others.length ? [true, false] : [false, true])
})
