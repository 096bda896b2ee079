import { keyValueStore } from '../../../kit/keyValueStore.ts'
import { serverName } from '../serverName.ts'
import { session } from '../session.ts'

const key = 'USER_SERVERS'
const nameOf = (server: string): string => serverName(server) || location.host
const read = (): Record<string, string> | undefined => JSON.parse(keyValueStore.get(key) ?? 'null') ?? undefined

/**
 * A user code says who it is at one server only. What the phone keeps for a user lies under his code alone for the server that was
 * noted for him; at any other one the same code is somebody else, and the server's name is added.
 */
export function ownName(user: string, server = session.server.hostUrl): string {
  const [name, own] = [nameOf(server), read()?.[user.toLowerCase()]]
  // Folders are named like this, too.
  return own === undefined || own === name ? user : `${user}@${name.replace(/[^\w.-]/g, '_')}`
}

/** False on a phone that an older version has worked on, or nobody. */
export const hasServers = (): boolean => read() !== undefined

/** Whoever has a server already keeps it. */
export function noteServers(users: Iterable<readonly [user: string, server: string]>): void {
  const noted = read() ?? {}
  for (const [user, server] of users) noted[user.toLowerCase()] ??= nameOf(server)
  keyValueStore.set(key, JSON.stringify(noted))
}
