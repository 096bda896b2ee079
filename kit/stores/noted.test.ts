/*
 * Checks the names under which a user's things are kept, against lists of servers and places laid
 * into localStorage before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { nameOfPlace, notedPlace, ownerOfPlace, type Place, placesKey, serversKey } from './noted.ts'

const ann = { user: 'ANN', server: 'one.example', application: 'SFA', site: 'STE03' }

beforeEach(() => {
  localStorage.clear()
  localStorage[serversKey] = JSON.stringify({ ann: 'one.example', ben: 'one.example' })
  localStorage[placesKey] = JSON.stringify({ ann: ['SFA', 'STE03'] })
})

// Only what differs from SFA and STE03 is added. BEN has no noted place, so his site is left out;
// the second server is noted nowhere, so its name follows the code, with an underscore for the
// colon.
test.each<[Partial<Place>, string]>([
  [{}, 'ANN'],
  [{ user: 'ann' }, 'ann'],
  [{ site: 'CPH01' }, 'ANN(,CPH01)'],
  [{ application: 'WMS' }, 'ANN(WMS)'],
  [{ application: 'WMS', site: 'Århus / 2' }, 'ANN(WMS,Århus___2)'],
  [{ application: 'WMS', site: undefined }, 'ANN(WMS)'],
  [{ application: undefined, site: undefined }, 'ANN'],
  [{ server: 'two.example:8443' }, 'ANN@two.example_8443'],
  [{ user: 'BEN', site: 'CPH01' }, 'BEN'],
])('what belongs to %o lies under the name %s', (place, name) => {
  expect(nameOfPlace({ ...ann, ...place })).toBe(name)
  expect(name.startsWith(ownerOfPlace(name)) && ownerOfPlace(name)).toMatch(/^(ANN|BEN)(@two.example_8443)?$/i)
})

test('pages without the client find what it has kept for the place where its user stands', () => {
  Object.assign(localStorage, { userName: 'ANN', conApplNm: 'WMS', siteCode: 'STE03' })
  // The page's own host is taken as the server; without this entry it would be added to the name.
  localStorage[serversKey] = JSON.stringify({ ann: location.host })
  expect(notedPlace()).toBe('ANN(WMS)')
  localStorage.signedOut = 'true'
  expect(notedPlace()).toBe('')
})
