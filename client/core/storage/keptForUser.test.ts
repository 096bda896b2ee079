/*
 * Checks that values under the fixed keys of page scripts are swapped when the user, or his
 * application and site, changes, and that they come back with him. Each test starts with ANN's
 * values in place; writing to localStorage and then calling a bring function plays a sign-in or a
 * move.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { bringOwnValues, bringPlaceValues, forgetValues, keptForUser } from './keptForUser.ts'
import { notePlace, noteServers } from './userServers.ts'

const visited = '05-Jan-2027_StrgCode'
const found = (): (string | undefined)[] => [visited, 'visit_LAST_DCR_DATE', 'attch_data_7'].map((key) => localStorage[key])
const enter = (user: string): void => {
  localStorage.userName = user
  bringOwnValues()
}

beforeEach(() => {
  localStorage.clear()
  // From before anybody was noted as their owner.
  Object.assign(localStorage, {
    userName: 'ANN',
    [visited]: 'C1',
    visit_LAST_DCR_DATE: '05-Jan-2027',
    attch_data_7: 'photo',
    HOST_URL: 'x',
  })
  bringOwnValues()
})

test('scripts find what belongs to the user of this moment, and each user finds his own again', () => {
  expect(found()).toEqual(['C1', '05-Jan-2027', 'photo'])
  enter('BEN')
  expect([...found(), localStorage.HOST_URL]).toEqual([undefined, undefined, undefined, 'x'])
  // The name of a value put aside ends with a colon, so scripts that look for keys by their ends
  // don't meet ANN's.
  expect(Object.keys(localStorage).filter((key) => key.endsWith('_StrgCode'))).toEqual([])
  keptForUser.set(visited, 'C2')
  // In another page.
  localStorage.userName = 'ANN'
  expect(keptForUser.get(visited)).toBe('C1')
  enter('BEN')
  expect(found()).toEqual(['C2', undefined, undefined])
  forgetValues('ANN')
  expect(found()).toEqual(['C2', undefined, undefined])
  enter('ANN')
  expect(found()).toEqual([undefined, undefined, undefined])
})

// ANN's three values are removed once when put aside for BEN and once when brought back, so 0 to 5
// stop at each of the six removals. A value is copied before its old key goes, so a stop leaves it
// there twice, not lost.
test.each([0, 1, 2, 3, 4, 5])('a phone that goes off while users change loses nothing, whoever comes next: after %i values', (values) => {
  for (const next of ['ANN', 'BEN']) {
    let left = values
    const { removeItem } = Storage.prototype
    const off = vi.spyOn(Storage.prototype, 'removeItem').mockImplementation(function (this: Storage, key) {
      if (!left--) throw new Error('off')
      removeItem.call(this, key)
    })
    expect(() => ['BEN', 'ANN'].forEach(enter)).toThrow('off')
    off.mockRestore()
    enter(next)
    enter('ANN')
    expect(found()).toEqual(['C1', '05-Jan-2027', 'photo'])
  }
})

test('under the names that scripts know a user finds what belongs to his application and site', () => {
  const objects = (): string | undefined => localStorage['OFFLINE-OBJ-ANN']
  const work = (conApplNm: string, siteCode: string): void => {
    Object.assign(localStorage, { conApplNm, siteCode })
    bringPlaceValues(['ANN'])
  }
  Object.assign(localStorage, { 'OFFLINE-OBJ-ANN': 'visit', 'OFFLINE-OBJ-BEN': 'his' })
  noteServers([['ANN', '']])
  notePlace(['ANN'], 'SFA', 'STE03')
  // No place is noted for these keys yet, so "visit" is put aside under ANN's plain name, where
  // work at SFA finds it again.
  work('WMS', 'STE03')
  expect([objects(), localStorage['OFFLINE-OBJ-BEN']]).toEqual([undefined, 'his'])
  localStorage['OFFLINE-OBJ-ANN'] = 'picking'
  work('SFA', 'STE03')
  expect(objects()).toBe('visit')
  work('WMS', 'STE03')
  expect(objects()).toBe('picking')
  forgetValues('ANN')
  expect(Object.keys(localStorage).filter((key) => key.includes('OFFLINE-OBJ'))).toEqual(['OFFLINE-OBJ-BEN'])
})
