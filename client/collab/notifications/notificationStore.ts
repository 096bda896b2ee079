import { ofUser } from '../../../kit/ofUser.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import type { Place } from '../../../kit/stores/noted.ts'
import { type NotificationLog, notificationLog, readNotifications, writeNotifications } from '../../../wire/social/notifications.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { presentPlace } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'

const keyOf = (object: string): string => `OBJ_NAME=${object}&ACTION=GET_NOTIFICATION_LOG&OBJ_TYPE=N`

async function read(object: string, place?: Place): Promise<NotificationLog[]> {
  try {
    return readNotifications(await ZynStorage.getItem(keyOf(object), place))
  } catch {
    return []
  }
}

const inTurn = oneByOne()

const change = (object: string, work: (log: NotificationLog[]) => NotificationLog[], place = presentPlace()): Promise<NotificationLog[]> =>
  inTurn(async () => {
    const log = work(await read(object, place))
    await ZynStorage.setItem(keyOf(object), writeNotifications(log), place)
    return log
  })

const merge = (object: string, news: readonly NotificationLog[], place?: Place): Promise<NotificationLog[]> =>
  change(
    object,
    (log) => {
      const known = new Map(log.map((entry) => [entry.msg_id, entry]))
      for (const entry of news) known.set(entry.msg_id, entry)
      return [...known.values()]
    },
    place,
  )

/** Ids of what was cleared since the server was last asked: its answer may still have them. */
const cleared = ofUser(() => new Set<string>())

/** Whoever asks again finds what the answer before has brought. */
const asking = oneByOne()

/** The notifications that the device keeps. Only clearing takes them out, for the server may tell each of them once. */
export const notificationStore = {
  read,
  merge,
  /** Asks for news, and gives back all that there are. They are kept for whoever has asked, also when he has left their page meanwhile. */
  renew: (object: string): Promise<Answer<NotificationLog[]>> =>
    asking(async () => {
      const [place, gone] = [presentPlace(), cleared()]
      gone.clear()
      const answer = await ask(notificationLog, { object }, { busy: false })
      if (answer.kind !== 'reply') return answer
      const news = answer.reply.filter(({ msg_id }) => !gone.has(msg_id))
      return { ...answer, reply: await merge(object, news, place) }
    }),
  remove(object: string, ids: readonly string[]): Promise<NotificationLog[]> {
    for (const id of ids) cleared().add(id)
    return change(object, (log) => log.filter(({ msg_id }) => !ids.includes(msg_id)))
  },
}
