export type MessageKind = 'DEFAULT' | 'DATA_MODEL' | 'SUMMARY' | 'UPLOAD_UTILITY_STATUS'

/** A message: JSON with a type and its data, or plain text that reaches the handlers without a type. */
export interface PushMessage {
  type?: string
  data: unknown
}

export const pushPath = '/vetra/sessionpushnotification/'

/** Where a room's messages come from; `server` without its scheme. */
export const pushAddress = (secure: boolean, server: string, room: string): string =>
  `${secure ? 'wss' : 'ws'}://${server}${pushPath}${encodeURIComponent(room)}?IS_LOCAL_CONN=false`

export function readPushMessage(text: string): PushMessage {
  const message: unknown = JSON.parse(text)
  if (!message || typeof message !== 'object' || Array.isArray(message)) return { data: text }
  const { type, data } = message as { type?: unknown; data?: unknown }
  return { type: type === undefined ? undefined : String(type), data }
}
