import { writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Change, Exchange } from '../exchange.ts'
import { readListXml } from '../xmlReply.ts'
import { readYes } from '../yesOrNo.ts'

const fields = ['msg_id', 'message', 'fromcode', 'user_name', 'msg_txt'] as const

/** Something that the server has noted for the user; `message` is what he reads. */
export type NotificationLog = Record<(typeof fields)[number], string>

/** Some servers name the fields in capitals. */
function readNotification({ children }: Element): NotificationLog {
  const said = new Map([...children].map(({ nodeName, textContent }) => [nodeName.toLowerCase(), textContent ?? '']))
  return Object.fromEntries(fields.map((name) => [name, said.get(name) ?? ''])) as NotificationLog
}

/** The log as the server sends it and the device keeps it. */
export const readNotifications = (text: string): NotificationLog[] => readListXml(text, 'Detail').map(readNotification)

export const writeNotifications = (log: readonly NotificationLog[]): string =>
  writeXml('Root', log.map((entry) => writeXml('Detail', fields.map((name) => writeXml(name, writeData(entry[name]))).join(''))).join(''))

const path = '/vetra/NotificationServlet'
const about = (object: string, action: string): Record<string, string> => ({ OBJ_NAME: object, action, OBJ_TYPE: 'N' })

/** Some servers send only what has come since they were last asked. */
export const notificationLog: Exchange<{ object: string }, NotificationLog[]> = {
  needs: 'proof',
  method: 'GET',
  path,
  parameters: ({ object }) => ({ ...about(object, 'GET_NOTIFICATION_LOG'), dummyInt: String(Math.random()) }),
  read: readNotifications,
}

/** The user has read them, and wants to see them no more. */
export const clearNotifications: Change<{ object: string; ids: readonly string[] }, void> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  path,
  body: 'where long',
  parameters: ({ object, ids }) => ({
    ...about(object, 'UPDATE_NOTIFICATION_LOG_STATUS'),
    msgIds: ids.join(','),
    dummyInt: String(Math.random()),
  }),
  read: readYes,
}
