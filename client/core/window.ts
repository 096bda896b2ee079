import { offer } from '../../kit/window.ts'
import { closeSocket, MessageType, randomString, WebSocketMessageType, WebSocketWrapper } from './WebSocketWrapper.ts'

/** The push channel for page scripts. Whoever was there first stays: his sockets are open. */
export function offerSockets(): void {
  if (!('wsapi' in window)) offer({ wsapi: { randomString, closeSocket, MessageType, WebSocketMessageType, WebSocketWrapper } })
}
