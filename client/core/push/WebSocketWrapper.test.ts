import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { closeSockets, enter, push, startAfresh } from '../../../standin/server/instructions.ts'
import { WebSocketMessageType, WebSocketWrapper } from './WebSocketWrapper.ts'
import { ZynPushChannel } from './ZynPushChannel.ts'

const { SUMMARY, DEFAULT } = WebSocketMessageType
const socketOf = (user: string): WebSocketWrapper | undefined => WebSocketWrapper.getWebSocketWrapperObjectByName(user)
const say = (message: unknown, room = 'DEMO'): Promise<void> => push({ room, message })

beforeEach(() => enter('DEMO'))
afterEach(async () => {
  ZynPushChannel.close()
  vi.restoreAllMocks()
  await startAfresh()
})

test('a message reaches the handlers of its type, once, also after the server has closed the socket', async () => {
  const heard: unknown[] = []
  ZynPushChannel.open(location.origin, 'DEMO')
  // Handlers are called in the order in which they were added, so this one throws before the
  // others have their turn. They must hear the message all the same.
  ZynPushChannel.addMessageHandler(() => {
    throw new Error('broken')
  }, SUMMARY)
  ZynPushChannel.addMessageHandler((data) => heard.push(data), SUMMARY)
  ZynPushChannel.addMessageHandler((data) => heard.push(['default', data]), DEFAULT)
  // A socket can be found by name only after it has opened, not as soon as it is asked for.
  await vi.waitUntil(() => socketOf('DEMO'))
  const socket = socketOf('DEMO')!
  ZynPushChannel.hear((data) => heard.push(['all', data]))
  vi.spyOn(console, 'error').mockReturnValue()

  await say({ type: 'SUMMARY', data: { key: 'SO-1' } })
  await say('Goods have arrived')
  // The summary makes two entries, by its type and through the plain handler; the bare text makes
  // one, for the plain handler alone.
  await vi.waitUntil(() => heard.length === 3)
  expect(heard).toEqual([{ key: 'SO-1' }, ['all', { key: 'SO-1' }], ['all', 'Goods have arrived']])

  const before = socket.id
  await closeSockets()
  // The id changes with each attempt to open, so a new id shows that this is another connection
  // and not the old one still counted as open.
  await vi.waitUntil(() => socket.isOpen() && socket.id !== before)
  // Who signs in again after a lost session opens it anew: its pages go on listening.
  ZynPushChannel.open(location.origin, 'DEMO')
  await say({ type: 'SUMMARY', data: 2 })
  await vi.waitUntil(() => heard.length === 5)
  expect(heard.slice(3)).toEqual([2, ['all', 2]])
})

test('an earlier user hears nothing more', async () => {
  ZynPushChannel.open(location.origin, 'DEMO')
  await vi.waitUntil(() => socketOf('DEMO'))
  await enter('SINGLE')
  ZynPushChannel.open(location.origin, 'SINGLE')
  // Opening for another user closes the earlier socket first, so its name leads nowhere even
  // before the new one is open.
  expect(socketOf('DEMO')).toBeUndefined()
  await vi.waitUntil(() => socketOf('SINGLE'))
})
