import type { IncomingMessage, Server } from 'node:http'
import { parse } from 'hono/utils/cookie'
import { type WebSocket, WebSocketServer } from 'ws'
import { pushPath } from '../../wire/push.ts'
import { takeFaults } from './faults.ts'
import { knownVisitor, type Visitor, visitorCookie } from './visitors.ts'

interface Listener {
  visitor: Visitor
  room: string
  socket: WebSocket
}

const listeners = new Set<Listener>()
const sockets = new WebSocketServer({ noServer: true })

/** Sends to the sockets that this browser has open in a room; false when there is none. */
export function push(visitor: Visitor, room: string, message: unknown): boolean {
  const reached = [...listeners].filter((one) => one.visitor === visitor && one.room === room)
  for (const { socket } of reached) socket.send(typeof message === 'string' ? message : JSON.stringify(message))
  return reached.length > 0
}

export function closeSockets(visitor: Visitor): void {
  for (const one of listeners) if (one.visitor === visitor) one.socket.close()
}

/** A line that breaks is closed as well; unheard, its error would end the server. */
const leave = (): void => {}

/** Room by room, on the port of the pages. */
export function servePush(server: Pick<Server, 'on'>): void {
  server.on('upgrade', (request, stream, head) => {
    if (!request.url?.startsWith(pushPath)) return
    stream.on('error', leave)
    const listener = enterRoom(request)
    if (!listener) stream.end('HTTP/1.1 403 Forbidden\r\nConnection: close\r\n\r\n')
    else
      sockets.handleUpgrade(request, stream, head, (socket) => {
        const one = { ...listener, socket }
        listeners.add(one)
        socket.on('error', leave)
        socket.on('close', () => listeners.delete(one))
      })
  })
}

/** A user hears what is said in his own room, once he has signed in. */
function enterRoom({ url = '', headers }: IncomingMessage): Omit<Listener, 'socket'> | undefined {
  const [room = ''] = url.slice(pushPath.length).split('?')
  const visitor = knownVisitor(parse(headers.cookie ?? '')[visitorCookie])
  const user = visitor?.session?.user.code
  const isHis = user !== undefined && encodeURIComponent(user).toLowerCase() === room.toLowerCase()
  return visitor && isHis && !takeFaults(visitor, url, {}).length ? { visitor, room: user } : undefined
}
