import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { serverName } from '../serverName.ts'
import { session } from '../session.ts'
import { pageValues } from './pageValues.ts'

const key = 'USER_SERVERS'
const nameOf = (server: string): string => serverName(server) || location.host
/** Where the list can't be read any more, it is made anew, as on a device that has none: nobody could come in without it. */
const read = (): Record<string, string> | undefined => readObject(keyValueStore.get(key) ?? '') as Record<string, string> | undefined

/**
 * Under which name the phone keeps what belongs to a user. A code names one user at each server, so one server is noted for each code:
 * there the code alone is the name, as it always was. At any other server the server's name is added.
 */
export function ownName(user: string, server = session.server.hostUrl): string {
  const [name, own] = [nameOf(server), read()?.[user.toLowerCase()]]
  // Folders bear this name, too, and few signs are allowed there.
  return own === undefined || own === name ? user : `${user}@${name.replace(/[^\w.-]/g, '_')}`
}

/** The same for whoever works in this page. It is made from the name with which he has signed in, not from his user code. */
export const presentOwner = (): string => ownName(String(pageValues.get('userName')))

/** Whether servers have been noted on this device: not before the first start of this version. */
export const hasServers = (): boolean => read() !== undefined

/** All for whom something may lie here, in small letters. */
export const notedUsers = (): string[] => Object.keys(read() ?? {})

/** Notes servers for users who have none yet. */
export function noteServers(users: Iterable<readonly [user: string, server: string]>): void {
  const noted = read() ?? {}
  for (const [user, server] of users) noted[user.toLowerCase()] ??= nameOf(server)
  keyValueStore.set(key, JSON.stringify(noted))
}
