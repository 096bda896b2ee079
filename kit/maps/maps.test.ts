import { expect, test } from 'vitest'
import { letFail } from '../../standin/server/instructions.ts'
import { askHeight, findAddress, findPlaces } from './maps.ts'

test('a street that is found by its name is the address of that place; the sea has none', async () => {
  const places = (await findPlaces('kornmarkt munchen'))!
  expect(places.map(({ address }) => address)).toEqual(['Kornmarkt, München'])
  expect(await findAddress(places[0]!)).toMatch(/^Kornmarkt \d+, München$/)
  expect(await findAddress({ lat: 55, lon: 4 })).toBeUndefined()
})

test('a service that fails is told from one that finds nothing', async () => {
  expect(await findPlaces('Atlantis')).toEqual([])
  await letFail({ what: 'error page', path: 'maps/search' })
  expect(await findPlaces('Køge')).toBeUndefined()
  const roskilde = { lat: 55.642, lon: 12.08 }
  expect(await askHeight(roskilde)).toEqual({ kind: 'found', value: expect.stringMatching(/^\d+(\.\d)?$/) })
  expect(await askHeight({ lat: 40, lon: -40 })).toEqual({ kind: 'nothing' })
  await letFail({ what: 'status 500', path: 'maps/height' })
  // The status is noted before the bad reply throws, so "500" comes here and not "no network".
  expect(await askHeight(roskilde)).toEqual({ kind: 'failed', status: '500' })
})
