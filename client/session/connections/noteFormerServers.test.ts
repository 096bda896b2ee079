/*
 * Checks how things kept under a user's bare code are assigned to a server and a place, once, from
 * the stored connections and the last host. The case fills the storage as an earlier sign-in would
 * have left it, runs noteFormerServers and reads the result through the names that ownName and
 * nameOfPlace give. Whoever holds the bare code at a server finds the old things there; elsewhere
 * the server is added to his name.
 */
import { expect, test } from 'vitest'
import { nameOfPlace } from '../../../kit/stores/noted.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { setPin, storedPin } from '../credentials/pin.ts'
import { globalKey } from '../globalKey.ts'
import { noteFormerServers } from './noteFormerServers.ts'
import { writeRecord } from './StoredConnection.ts'

test('what lies here under a user’s code is his at the server where he has worked; a namesake elsewhere finds nothing of it', async () => {
  openStartPage()
  // Without a server the PIN lies under the code alone, which is what has to be assigned.
  await setPin('DEMO', '', '4711')
  await ZynStorage.setItem(globalKey('OFFLINE-OBJ-ANN'), 'visit')
  const connections = { SFA: 'one.example', MFG: 'two.example:8443/suite', WMS: 'three.example' }
  for (const [application, server] of Object.entries(connections))
    await ZynStorage.setItem(
      globalKey(`h:${application}`),
      writeRecord({ curUser: 'Demo', currhostUrl: `https://${server}`, selectedAppName: application, selectedSiteCode: 'CPH01' }),
    )
  // The last connection is sorted first, so DEMO gets his bare code at two.example although SFA
  // was stored before it.
  await ZynStorage.setItem('curConnection', '/h:MFG./')
  // ANN has no connection, only a key with her code in it, so she is assigned to this last host.
  await ZynStorage.setItem('hostUrl', 'http://three.example')
  await noteFormerServers()

  const names = ['https://two.example:8443/suite', 'http://three.example'].map((server) =>
    ['DEMO', 'ANN', 'NEW'].map((user) => ownName(user, server)),
  )
  // DEMO has worked at three.example too, but his bare code is taken by the first server noted.
  // NEW has nothing here and needs no suffix anywhere.
  expect(names).toEqual([
    ['DEMO', 'ANN@two.example_8443_suite', 'NEW'],
    ['DEMO@three.example', 'ANN', 'NEW'],
  ])
  // The record says https and this asks with http: the scheme makes no difference to whose PIN it
  // is.
  expect((await storedPin('DEMO', 'http://two.example:8443/suite')).length).toBe(64)
  expect(await storedPin('DEMO', 'http://three.example')).toBe('')
  // What had no place is found where he was last.
  const placeNames = ['MFG', 'SFA'].map((application) =>
    nameOfPlace({ user: 'DEMO', server: 'two.example:8443/suite', application, site: 'CPH01' }),
  )
  expect(placeNames).toEqual(['DEMO', 'DEMO(SFA)'])
  // Once: what comes later is noted at each first sign-in.
  await ZynStorage.setItem('curConnection', '/h:SFA./')
  // Servers and places are both noted, so this returns at once. Otherwise SFA would now come first
  // and DEMO would have his bare code at one.example.
  await noteFormerServers()
  expect(ownName('DEMO', 'one.example')).toBe('DEMO@one.example')
  // Half of the list is no list: it is made anew, and nobody is kept out.
  localStorage.USER_SERVERS = localStorage.USER_SERVERS.slice(0, 20)
  // Cut after 20 characters the list can't be read, and names fall back to the bare code.
  expect(ownName('DEMO', 'one.example')).toBe('DEMO')
  await noteFormerServers()
  expect(ownName('DEMO', 'three.example')).toBe('DEMO@three.example')
})
