import { type MessageHandler, type MessageType, WebSocketWrapper } from './WebSocketWrapper.ts'

let held: { server: string; userCode: string; socket: WebSocketWrapper } | undefined

/** The signed-in user's one socket. */
export const ZynPushChannel = {
  /** A user who signs in again keeps his socket, and with it the handlers of the pages that waited for him. */
  open(server: string, userCode: string): void {
    if (!WebSocketWrapper.isSupported()) return
    if (held?.server !== server || held.userCode !== userCode) {
      ZynPushChannel.close()
      held = { server, userCode, socket: new WebSocketWrapper(server, userCode, userCode) }
    }
    held.socket.open()
  },

  /** Gives the handler's id, or nothing when nobody is signed in. */
  addMessageHandler(handler: MessageHandler, type: MessageType): string | undefined {
    return held?.socket.addMessageHandler(handler, type)
  },

  /** Hears messages until the returned function is called, those without a type only when none is named. */
  hear(handler: MessageHandler, type?: MessageType): () => void {
    const socket = held?.socket
    const id = type ? socket?.addMessageHandler(handler, type) : socket?.addPlainHandler(handler)
    return () => {
      if (id) socket?.removeMessageHandler(id)
    }
  },

  removeMessageHandler(socket: WebSocketWrapper, id: string): void {
    socket.removeMessageHandler(id)
  },

  close(): void {
    held?.socket.close()
    held = undefined
  },
}
