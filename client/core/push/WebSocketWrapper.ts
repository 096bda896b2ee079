import { debug, errorText } from '../../../kit/log.ts'
import { Socket } from '../../../kit/requests/Socket.ts'
import { onPage } from '../../../kit/window.ts'
import { type MessageKind, type PushMessage, pushAddress, readPushMessage } from '../../../wire/push.ts'

export class MessageType {
  constructor(private readonly identity: string) {}
  toString(): string {
    return this.identity
  }
}

export const WebSocketMessageType: Readonly<Record<MessageKind, MessageType>> = Object.freeze({
  DEFAULT: new MessageType('DEFAULT'),
  DATA_MODEL: new MessageType('DATA_MODEL'),
  SUMMARY: new MessageType('SUMMARY'),
  UPLOAD_UTILITY_STATUS: new MessageType('UPLOAD_UTILITY_STATUS'),
})

export type MessageHandler = (data: unknown) => void

const signs = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ1234567890'
export const randomString = (): string => Array.from({ length: 10 }, () => signs[Math.floor(Math.random() * signs.length)]).join('')

const openSockets = new Map<string, WebSocketWrapper>()
/** The socket that was opened last under each name. */
const idsByName = new Map<string, string>()

export const closeSocket = (id: string): void => openSockets.get(id)?.close()

/** A room of the server's push channel. It stays open until its owner closes it; its handlers stay in any case. */
export class WebSocketWrapper {
  static isSupported(): boolean {
    return typeof WebSocket === 'function'
  }

  static getWebSocketWrapperObjectByName(name: string): WebSocketWrapper | undefined {
    return openSockets.get(idsByName.get(name) ?? '')
  }

  onOpen?: (event: Event) => void
  onError?: (event: Event) => void
  onClose?: (event: Event) => void
  /** By id. A plain function hears every message, one with a type only those of its type. */
  readonly messageHandlers = new Map<string, MessageHandler | { type: string; handler: MessageHandler }>()
  /** New with every attempt to open. */
  id = ''
  private readonly hostAddress: string
  private readonly scheme: string
  private closedExplicitly = false
  private readonly socket = new Socket({
    address: () => this.begin(),
    opened: (event) => {
      openSockets.set(this.id, this)
      idsByName.set(this.connectionName, this.id)
      this.onOpen?.(event)
    },
    message: (text) => this.dispatch(text),
    failed: (event) => this.onError?.(event),
    closed: (event) => {
      openSockets.delete(this.id)
      this.onClose?.(event)
    },
  })

  constructor(
    hostAddress: string,
    private readonly room: string,
    private readonly connectionName: string,
  ) {
    this.scheme = /^https?:/i.exec(hostAddress)?.[0] ?? ''
    this.hostAddress = hostAddress.replace(/^https?:\/*/i, '')
  }

  open(): void {
    this.closedExplicitly = false
    this.socket.open()
  }

  isOpen(): boolean {
    return this.socket.isOpen
  }

  send(data: string | Blob | BufferSource): void {
    if (!this.id) return
    if (!this.isOpen()) throw new Error('Can not send data via socket, socket is closed.')
    this.socket.send(data)
  }

  addMessageHandler(handler: MessageHandler, type: MessageType): string {
    if (!(type instanceof MessageType)) throw new Error('Handler type should be of type wsapi.MessageType')
    return this.enter({ type: type.toString(), handler })
  }

  /** Hears every message: of whatever type, and plain text. */
  addPlainHandler(handler: MessageHandler): string {
    return this.enter(handler)
  }

  removeMessageHandler(id: string): void {
    this.messageHandlers.delete(id)
  }

  close(): void {
    this.closedExplicitly = true
    this.socket.close()
  }

  private enter(handler: MessageHandler | { type: string; handler: MessageHandler }): string {
    if (!this.closedExplicitly) this.socket.open()
    const id = randomString()
    this.messageHandlers.set(id, handler)
    return id
  }

  /**
   * On a phone the address of the server says whether the socket is a secure one; a page in a browser goes by the protocol with which it
   * was loaded.
   */
  private begin(): string {
    this.id = randomString()
    const phoneAddress = onPage<() => string>('_getHostURL')
    const protocol = phoneAddress ? this.scheme || phoneAddress() : location.protocol
    return pushAddress(/^https:/i.test(protocol), this.hostAddress, this.room)
  }

  private dispatch(text: string): void {
    const { type, data } = read(text)
    for (const one of [...this.messageHandlers.values()]) {
      try {
        if (typeof one === 'function') one(data)
        else if (one.type === type) one.handler(data)
      } catch (error) {
        console.error(`Exception in websocket while dispatching message : [${errorText(error)}]`)
      }
    }
  }
}

function read(text: string): PushMessage {
  try {
    return readPushMessage(text)
  } catch (error) {
    debug(`Exception while parsing response : ${errorText(error)}`)
    return { data: text }
  }
}
