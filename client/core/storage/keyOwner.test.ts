/*
 * Holds a storage key against a list of owners whose names end alike, and expects exactly one of
 * them, or none, to recognise it. Every key is offered to each owner, so that a shorter name that
 * also fits must be turned away.
 */
import { expect, test } from 'vitest'
import { nameAtOwner, nameInStorage, noteSites } from './keyOwner.ts'
import { noteServers } from './userServers.ts'

const owners = ['DEMO', 'X_DEMO', 'ANNA', 'JOANNA', 'CPH', 'DEMO@south.example_8080', 'NEW']

test.each([
  ['SEEN_visit_DEMO_CPH01', 'DEMO', 'SEEN_visit'],
  ['SEEN_visit_X_DEMO_CPH01', 'X_DEMO', 'SEEN_visit'],
  ['SEEN_visit_x_demo_null', 'X_DEMO', 'SEEN_visit'],
  ['SEEN_visit_DEMO_', 'DEMO', 'SEEN_visit'],
  ['SEEN_visit_DEMO_CPH_01', 'DEMO', 'SEEN_visit'],
  ['SEEN_visit_CPH_01', 'CPH', 'SEEN_visit'],
  ['SEEN_ANNA_DEMO_CPH_01', 'DEMO', 'SEEN_ANNA'],
  ['SEEN_visit_JOANNA_AAR02', 'JOANNA', 'SEEN_visit'],
  ['SEEN_visit_SUSANNA_AAR02', undefined, ''],
  ['SEEN_visit_DEMO@south.example_8080_CPH_01', 'DEMO@south.example_8080', 'SEEN_visit'],
  ['SEEN_visit_X_DEMO(WMS)_CPH_01', 'X_DEMO', 'SEEN_visit'],
  ['SEEN_visit_NEW_AAR02', 'NEW', 'SEEN_visit'],
  ['X_DEMO_isPasswordStore', undefined, ''],
  ['curConnection', undefined, ''],
])('the text "%s" is that of %s', (key, owner, name) => {
  localStorage.clear()
  noteServers(['DEMO', 'X_DEMO', 'ANNA', 'JOANNA', 'CPH'].map((user) => [user, 'north.example']))
  // Only CPH_01 is kept, for AAR02 has no "_". In SEEN_visit_CPH_01 cutting off that site leaves
  // no owner at the end, so the cut at the last "_" finds CPH.
  noteSites(['AAR02', 'CPH_01'])
  const found = owners.map((one) => [one, nameInStorage(key, one)]).filter(([, name]) => name !== undefined)
  expect(found).toEqual(owner ? [[owner, name]] : [])
  // Dashboards have copies with nothing between their names and their user's.
  if (owner) expect(owners.filter((one) => nameAtOwner(`calls${owner}`, one) === 'calls')).toEqual([owner])
})
