import { readFile } from '../../kit/readFile.ts'
import { offer } from '../../kit/window.ts'
import { closeSocket, MessageType, randomString, WebSocketMessageType, WebSocketWrapper } from './push/WebSocketWrapper.ts'

/** The push channel for page scripts. A page that has a channel already keeps it: its sockets are open. */
export function offerSockets(): void {
  if ('wsapi' in window) return
  offer({ wsapi: { randomString, closeSocket, MessageType, WebSocketMessageType, WebSocketWrapper } }, { scriptsOnly: true })
}

const convertToBase64 = (blob: Blob, callback: (dataUrl: string) => void): void => void readFile(blob, 'DATA_URL').then(callback)

/** For page scripts that show a cached file. */
export function offerFileReader(): void {
  if (!('convertToBase64' in window)) offer({ convertToBase64 }, { scriptsOnly: true })
}
