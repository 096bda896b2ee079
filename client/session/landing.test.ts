import { expect, test } from 'vitest'
import { landingFor } from './landing.ts'

test.each([
  ['m_FLOW', 'workflow'],
  ['M_Favourite', 'home'], // not in this client
  ['M_ZynExplorer', 'explorer'],
  ['', 'home'],
  ['constructor', 'home'],
])('the start names "%s", the sign-in ends on: %s', (key, screen) => {
  expect(landingFor(key, (name) => name !== 'favourites')).toBe(screen)
})
