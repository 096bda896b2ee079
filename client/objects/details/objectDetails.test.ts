import { afterEach, beforeEach, expect, test } from 'vitest'
import { forgetUser } from '../../../kit/ofUser.ts'
import { phone } from '../../../standin/phone/phone.ts'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { openStartPage } from '../../../tools/openStartPage.ts'
import { session } from '../../core/session.ts'
import { loadObjDetails } from './objectDetails.ts'

beforeEach(async () => {
  openStartPage()
  session.user.userID = 'DEMO'
  await enter('DEMO')
})
afterEach(() => startAfresh())

test('an object that was seen once is known without the server, and a refusal is not remembered', async () => {
  // The name is part of the storage key, so a random one finds nothing kept by another test.
  const name = `order_${Math.random()}`
  await letFail({ what: 'error', action: 'OBJ_DETAILS', message: 'No rights' })
  expect(await loadObjDetails(name)).toMatchObject({ kind: 'refused', message: 'Error while getting object details: No rights' })
  const message = '<ObjDetails><object><rights>AE</rights></object><forms><form no="1"/></forms></ObjDetails>'
  await letFail({ what: 'text', action: 'OBJ_DETAILS', message })
  await loadObjDetails(name)

  // The user ID must be the same again afterwards, or the key would differ and the kept details
  // would not be found.
  forgetUser()
  session.user.userID = 'DEMO'
  await letFail({ what: 'no answer' })
  const later = await loadObjDetails(name)
  expect(later).toMatchObject({ stored: true, reply: { name, object: { rights: 'AE' }, forms: [{ no: '1' }] } })
})

test('each connection keeps details of its own; those that earlier phones had for all of them serve until its server answers', async () => {
  const name = `order_${Math.random()}`
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  const serve = (rights: string): Promise<void> =>
    letFail({ what: 'text', action: 'OBJ_DETAILS', message: `<ObjDetails><object><rights>${rights}</rights></object></ObjDetails>` })
  const rights = async (connection: string): Promise<unknown> => {
    forgetUser()
    session.user.userID = 'DEMO'
    session.page.userConnections = connection !== ''
    session.connectionKeyPrefix = connection
    const answer = await loadObjDetails(name)
    // Gives false when no reply came, so a missing answer fails the comparison instead of
    // throwing.
    return answer.kind === 'reply' && answer.reply.object.rights
  }
  await serve('A')
  expect(await rights('')).toBe('A')
  await letFail({ what: 'status 500' })
  // This connection has kept nothing yet, so the A stored under the empty prefix steps in.
  expect(await rights('/h:SFA./')).toBe('A')
  await serve('AE')
  expect(await rights('/h:SFA./')).toBe('AE')
  await serve('V')
  expect(await rights('/h:WMS./')).toBe('V')
  // Still AE: the V kept for the other connection has not replaced it.
  expect(await rights('/h:SFA./')).toBe('AE')
})
