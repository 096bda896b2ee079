/*
 * Checks that ZynStorage gives back the right text for a user and site, whichever of its two
 * stores answers, and that texts outlast a full or vanished store. Each test starts with emptied
 * text stores on an ANDROID phone that has just been probed, so the indexed store answers unless a
 * test changes the preference, the platform or the session. Some tests write to localStorage
 * directly, to play another page or to make the two stores differ.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { session } from '../session.ts'
import { readSettings } from '../settings.ts'
import { readKeyList } from './globalKeys.ts'
import { ZynStorage } from './ZynStorage.ts'
import { ZynStorageIndexedDB } from './ZynStorageIndexedDB.ts'

const page = new DOMParser().parseFromString('<div id="callerInterface">MOBILE</div>', 'text/html')
const indexed = (key: string): Promise<string> => ZynStorageIndexedDB.getIndexedDBStoreItem(key)

beforeEach(async () => {
  localStorage.clear()
  for (const key of await ZynStorageIndexedDB.getIndexedDBStoreKeys()) await ZynStorageIndexedDB.removeIndexedDbItem(key)
  session.page = readSettings(page)
  session.device.platform = 'ANDROID'
  ZynStorage.start()
  // The page remembers its own user and site, which clearing localStorage doesn't undo. Removing
  // them also waits for the probe that `start` began, so that it can't overwrite a preference set
  // by a test.
  for (const key of ['userName', 'siteCode']) await ZynStorage.removeItem(key)
})

test('a value belongs to the user and site that stored it, unless its key is one for all', async () => {
  await ZynStorage.setItem('list', 'before anybody')
  await ZynStorage.setItem('userName', 'O’Hara')
  await ZynStorage.setItem('siteCode', 'S1')
  expect(localStorage.getItem('list_null_null')).toBe('before anybody')
  expect(await ZynStorage.getItem('list')).toBe('')
  await ZynStorage.setItem('list', 'mine')
  expect(await indexed('list_O’Hara_S1')).toBe('mine')
  await ZynStorage.setItem('siteCode', 'S2')
  expect(await ZynStorage.getItem('list')).toBe('')
  await ZynStorage.setItem('siteCode', 'S1')
  // Another page of this device has another user by now.
  localStorage.userName = 'ann'
  // The user whom this page has noted counts, not the one in localStorage, so the name is still
  // list_O’Hara_S1.
  expect(await ZynStorage.getItem('list')).toBe('mine')
})

// The values count by their place, whatever their names: the first two must be Yes, in small or
// capital letters, and the third must be there but may be No. In a browser or in hosted mode the
// preference doesn't matter.
test.each([
  { platform: 'ANDROID', preference: 'a=yes&b=YES&c=No', indexedStore: true },
  { platform: 'ANDROID', preference: 'a=Yes&b=No&c=Yes', indexedStore: false },
  { platform: 'ANDROID', preference: 'a=Yes&b=Yes', indexedStore: false },
  { platform: 'OTHER', preference: 'a=Yes&b=Yes&c=Yes', indexedStore: false },
  { platform: 'OTHER', preference: 'a=No&b=No&c=No', hosted: true, indexedStore: true },
  { platform: 'OTHER', preference: 'a=No&b=No&c=No', browser: true, indexedStore: true },
] as const)('the store that answers: %o', async ({ indexedStore, platform, preference, ...page }) => {
  localStorage.setItem('Preference', preference)
  session.device.platform = platform
  session.hostedMode = 'hosted' in page
  session.page.callerInterface = 'browser' in page ? 'BROWSER' : 'MOBILE'
  await ZynStorage.setItem('counter', '1')
  // As a key for all users, counter has the same name in both stores; with different texts in
  // them, the answer tells which one was read.
  localStorage.setItem('counter', 'written past the indexed store')
  expect(await ZynStorage.getItem('counter')).toBe(indexedStore ? '1' : 'written past the indexed store')
  // Null takes it out of both.
  await ZynStorage.setItem('counter', null)
  expect([await ZynStorage.getItem('counter'), ZynStorage.getLocalItem('counter')]).toEqual(['', null])
  // `beforeEach` renews the page settings and the platform, but not this.
  session.hostedMode = false
})

test('where only half of what the web view can do is left, it is found out anew, for photos are looked for by it', async () => {
  localStorage.setItem('Preference', 'isIDBSupported=Yes&isTab')
  ZynStorage.start()
  await ZynStorage.getItem('counter')
  expect(localStorage.getItem('Preference')).toBe('isIDBSupported=Yes&isTableCreated=Yes&isBlobSupported=Yes')
})

test('what the key-value store has no room for is kept in the indexed store, or refused, and never leaves an old value behind', async () => {
  const long = 'x'.repeat(6_000_000)
  await ZynStorage.setItem('reply', 'old')
  // The key-value store fails and drops "old", but the indexed store keeps the text, which is
  // enough for a key that isn't one for all users.
  expect(await ZynStorage.setItem('reply', long)).toBe(true)
  expect((await ZynStorage.getItem('reply')).length).toBe(long.length)
  session.device.platform = 'OTHER'
  await ZynStorage.setItem('reply', 'old')
  // Here the key-value store is alone; its failed write has removed the old value, so the read
  // gives nothing.
  expect(await ZynStorage.setItem('reply', long)).toBe(false)
  expect(await ZynStorage.getItem('reply')).toBe('')
})

test('cached replies make way for what is needed at once, and nothing of that is ever dropped', async () => {
  await ZynStorage.setItem('OFFLINE-OBJ-ANN', 'visit') // she has come in without a network since
  await ZynStorage.setItem('reply', 'x'.repeat(4_000_000))
  // Beside the 4,000,000 characters of reply the first write fails. DESCDETAILS is a key for all
  // users and must be readable at once, so the copy of reply is dropped from the key-value store
  // and the write is tried again.
  expect(await ZynStorage.setItem('DESCDETAILS', 'y'.repeat(2_000_000))).toBe(true)
  expect(ZynStorage.getLocalItem('DESCDETAILS')?.length).toBe(2_000_000)
  expect((await ZynStorage.getItem('reply')).length).toBe(4_000_000)
  expect(ZynStorage.getLocalItem('OFFLINE-OBJ-ANN')).toBe('visit')
})

test('what was saved before the indexed store answered is found, among all keys, too', async () => {
  localStorage.setItem('counter', '1')
  expect([await ZynStorage.getItem('counter'), await ZynStorage.getKeys()]).toEqual(['1', expect.arrayContaining(['counter'])])
})

test('the server’s error page and keys without a name are not stored', async () => {
  await ZynStorage.setItem('reply', 'good')
  expect(await ZynStorage.setItem('reply', '<a href="/vetra/login/500.html">')).toBe(false)
  expect(await ZynStorage.setItem(' null ', 'lost')).toBe(false)
  expect((await ZynStorage.getKeys()).filter((key) => key !== 'Preference')).toEqual(['reply_null_null'])
  expect(await ZynStorage.getItem('reply')).toBe('good')
})

test('without its indexed store the phone works on the key-value store', async () => {
  await ZynStorage.setItem('counter', '1')
  // Another page takes the database away, and it does not open again.
  await new Promise((done) => {
    indexedDB.deleteDatabase('ZynStorageIDB').onsuccess = done
  })
  const open = vi.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new DOMException('denied', 'SecurityError')
  })
  expect(await ZynStorage.getItem('counter')).toBe('1')
  // Writing and then deleting in the indexed store both fail, so the result is that of the
  // key-value store, which has kept the text.
  expect(await ZynStorage.setItem('counter', '2')).toBe(true)
  expect(await ZynStorage.getItem('counter')).toBe('2')
  open.mockRestore()
})

test('each user has his own table of files, which other pages see at once', async () => {
  for (const user of ['ann', 'bob']) {
    await ZynStorage.setItem('userName', user)
    await Promise.all([ZynStorage.prepareFiles(), ZynStorage.prepareFiles()])
    await ZynStorageIndexedDB.insertData({ local_id: '1', doc_id: 'D1', user })
  }
  // The id 1 may stand in ann's table and in bob's, but not twice in one, because `insertData`
  // adds and doesn't replace.
  await expect(ZynStorageIndexedDB.insertData({ local_id: '1', user: 'other' })).rejects.toThrow()
  expect(await ZynStorageIndexedDB.getFileFromIndex('DOC_ID', 'D1')).toMatchObject({ user: 'bob' })
  await ZynStorageIndexedDB.deleteTable('bob')
  await ZynStorageIndexedDB.deleteTable('nobody')
  await ZynStorage.setItem('userName', 'ann')
  expect(await ZynStorageIndexedDB.getData('1')).toMatchObject({ user: 'ann' })
})

test.each([
  ['[a, b ,c]', ['a', 'b', 'c']],
  ['a,null', ['a']],
  ['NULL', []],
  [null, []],
])('keys that a device adds for all users: %s', (text, keys) => {
  expect(readKeyList(text)).toEqual(keys)
})
