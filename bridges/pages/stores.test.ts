/*
 * Checks the store functions that `offerStores` puts on the window, called by name as page scripts
 * call them. The tests share one window and its storage, and `localStorage.userName` decides whose
 * store a call reaches. Most answers come through callbacks, which `hear` turns into promises.
 */
import { expect, onTestFinished, test } from 'vitest'
import { session } from '../../client/core/session.ts'
import { readSettings } from '../../client/core/settings.ts'
import { ZynStorage } from '../../client/core/storage/ZynStorage.ts'
import { forgetUser } from '../../kit/ofUser.ts'
import { keyValueStore } from '../../kit/stores/keyValueStore.ts'
import { forgetStore } from './webdb/forgetStore.ts'
import { offerStores } from './window.ts'

offerStores()
/**
 * Scripts know these functions by name alone, so the cast gives up their types.
 */
const page = window as unknown as Record<string, (...given: unknown[]) => unknown>
/** What a function of the page answers: its first callback's text, or the second's with a mark. */
const hear = (name: string, ...given: unknown[]): Promise<string> =>
  new Promise((done) => page[name]!(...given, done, (reason: unknown) => done(`failed: ${reason}`)))

// The two calls for the same new key start together. The second must find the row of the first and
// change it, or the key would be listed twice.
test('texts are kept by name, each once', async () => {
  await page.init!()
  await Promise.all([page.setStorageItem!("a'b", ''), page.setStorageItem!("a'b", '1'), page.setStorageItem!('c', '2')])
  expect(await hear('getStorageKeys')).toBe("~~~a'b~~~c")
  expect(await hear('getStorageItem', "a'b")).toBe('1')
  await page.removeStorageItem!("a'b")
  // With "a'b" gone one key is left, so "c" moves up to index 0, and the removed text reads as
  // empty.
  expect([await hear('getStorageItemLenght'), await hear('getStorageItemKey', 0), await hear('getStorageItem', "a'b")]).toEqual([
    '1',
    'c',
    '',
  ])
})

test('each user has a store of his own, also after a colleague has worked in another page; it goes with him, unless records wait in it', async () => {
  // Reading as somebody also leaves him signed in for the calls that follow.
  const read = async (user: string): Promise<string> => {
    localStorage.userName = user
    return hear('getStorageItem', 'route')
  }
  localStorage.userName = 'ANN'
  await page.setStorageItem!('route', 'north')
  expect([await read('BEN'), await read('ANN')]).toEqual(['', 'north'])
  localStorage.userName = 'BEN'
  await page.setStorageItem!('route', 'south')
  // The waiting record goes into the store of BEN, who was signed in just before.
  await hear('insertValueIntoTbl', "INSERT INTO OFFLINE_DATA_ID VALUES ('7', 'visit', '', '')")
  // ANN has nothing to send and loses her store; BEN's record keeps his, along with its texts.
  for (const user of ['ANN', 'BEN']) await forgetStore(user)
  expect([await read('ANN'), await read('BEN')]).toEqual(['', 'south'])
  // The last read signed BEN in, so this empties his table, and the next `forgetStore` finds
  // nothing that waits.
  await hear('deleteRecordFrmTbl', 'DELETE FROM OFFLINE_DATA_ID')
  await forgetStore('BEN')
  expect(await read('BEN')).toBe('')
})

test('what pages have noted of their user goes with him', () => {
  page.setUserInfo!('{"name":"Ann"}')
  expect([page.getUserInfo!('name'), page.getUserInfo!('site')]).toEqual(['Ann', ''])
  forgetUser()
  expect(page.getUserInfo!('name')).toBe('')
})

test('statements of scripts run as they stand', async () => {
  await hear('createTable', 'CREATE TABLE Detail1( Detail1Attr, name, offline_id, qty )')
  // The values try the XML: the first column holds ready-made attributes for the row's tag, and
  // "]]>" inside a text would end its CDATA section early, so the answer below splits it over two
  // sections.
  expect(await hear('insertValueIntoTbl', `INSERT INTO Detail1 VALUES ('dbID="7"', 'A & ]]> B', 'value="9"', 3)`)).toBe(
    'No of rows inserted [1]',
  )
  const columns = ['Detail1Attr', 'name', 'offline_id', 'qty'].join('~~colnName~~')
  expect(await hear('selectRecord', 'SELECT * FROM Detail1', 'Detail1', columns)).toBe(
    '<Detail1 dbID="7" > <name><![CDATA[A & ]]]]><![CDATA[> B]]></name><qty><![CDATA[3]]></qty><offline_id value="9" /></Detail1>',
  )
  // The only row has a quantity of 3, which is not above 3.
  expect(await hear('checkRecord', 'SELECT * FROM Detail1 WHERE qty > 3')).toBe('false')
  expect(await hear('deleteRecordFrmTbl', 'DELETE FROM Detail1')).toBe('Number of rows deleted[1]')
  expect(await hear('countTotRows', 'SELECT * FROM missing')).toMatch(/^failed: .*no such table/)
})

// Results have one decimal: 2 × 0.333 = 0.666 becomes 0.7. As a binary number 1.15 lies slightly
// below its decimal value, so a plain `toFixed(1)` would give 1.1 instead of 1.2. An empty rate or
// a quantity in words counts as nothing.
test.each([
  ['3', '12.5', '37.5'],
  ['2', '0.333', '0.7'],
  ['1', '1.15', '1.2'],
  ['3', '', '0.0'],
  ['many', '2', '0.0'],
])('%s at %s make %s', (quantity, rate, value) => {
  document.body.innerHTML = ['quantity', 'landing_rate', 'value'].map((name) => `<input id="Detail2.3.${name}">`).join('')
  const [amount, price, result] = document.querySelectorAll('input')
  Object.assign(amount!, { value: quantity })
  Object.assign(price!, { value: rate })
  page.evalQuantity!(amount!.id)
  expect(result!.value).toBe(value)
})

// The times are 36 hours apart, one and a half days. The half is cut off towards zero, so the
// reverse order gives -1 and not -2.
test('whole days lie between two times, in either order', () => {
  const [early, late] = [new Date(2027, 0, 1, 0), new Date(2027, 0, 2, 12)]
  expect([page.inDays!(early, late), page.inDays!(late, early)]).toEqual([1, -1])
})

test('on a full device copies of what lies elsewhere make way for a script’s texts', async () => {
  onTestFinished(() => localStorage.clear())
  session.page = readSettings(new DOMParser().parseFromString('<div id="callerInterface">BROWSER</div>', 'text/html'))
  await page.setStorageItem!('note', 'short')
  await ZynStorage.setItem('reply', 'x'.repeat(1_000_000))
  // Lengths halve from 4,000,000 down to 15, so that little room is left for the 100,000
  // characters that follow.
  for (let length = 4_000_000; length > 10; length /= 2) keyValueStore.set(`filler${length}`, 'x'.repeat(length))
  const long = 'y'.repeat(100_000)
  await page.setStorageItem!('note', long)
  // Compared outside `expect`, so that a failure doesn't print both long texts.
  expect((await hear('getStorageItem', 'note')) === long).toBe(true)
  expect((await ZynStorage.getItem('reply')).length).toBe(1_000_000)
})
