import { oneByOne } from '../../../kit/oneByOne.ts'
import { type NotificationLog, readNotifications, writeNotifications } from '../../../wire/social/notifications.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'

const keyOf = (object: string): string => `OBJ_NAME=${object}&ACTION=GET_NOTIFICATION_LOG&OBJ_TYPE=N`

async function read(object: string): Promise<NotificationLog[]> {
  try {
    return readNotifications(await ZynStorage.getItem(keyOf(object)))
  } catch {
    return []
  }
}

/** An answer that comes while others are being cleared must not bring them back. */
const inTurn = oneByOne()

const change = (object: string, work: (log: NotificationLog[]) => NotificationLog[]): Promise<NotificationLog[]> =>
  inTurn(async () => {
    const log = work(await read(object))
    await ZynStorage.setItem(keyOf(object), writeNotifications(log))
    return log
  })

/** The notifications that the device keeps. Only clearing takes them out, for the server may tell each of them once. */
export const notificationStore = {
  read,
  merge: (object: string, news: readonly NotificationLog[]): Promise<NotificationLog[]> =>
    change(object, (log) => {
      const known = new Map(log.map((entry) => [entry.msg_id, entry]))
      for (const entry of news) known.set(entry.msg_id, entry)
      return [...known.values()]
    }),
  remove: (object: string, ids: readonly string[]): Promise<NotificationLog[]> =>
    change(object, (log) => log.filter(({ msg_id }) => !ids.includes(msg_id))),
}
