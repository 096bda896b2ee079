import { readObject } from '../texts/readObject.ts'
import { keyValueStore } from './keyValueStore.ts'

export const serversKey = 'USER_SERVERS'

/** User codes, in small letters, each with the server at which it names its user alone. Nothing where none have been noted, or the list can't be read. */
export const notedServers = (): Record<string, string> | undefined =>
  readObject(keyValueStore.get(serversKey) ?? '') as Record<string, string> | undefined

/**
 * Under which name the device keeps what belongs to a user. A code names one user at each server, so one server is noted for each code:
 * there the code alone is the name, as it always was. At any other server the server's name is added.
 */
export function nameOfOwner(user: string, server: string): string {
  const own = notedServers()?.[user.toLowerCase()]
  // Folders bear this name, too, and few signs are allowed there.
  return own === undefined || own === server ? user : `${user}@${server.replace(/[^\w.-]/g, '_')}`
}

/**
 * Whom the client has noted as signed in; empty where that is nobody. The name stays after a sign-out, for the login, and says nothing until
 * somebody stands on his first page again.
 */
export const notedUser = (): string => (keyValueStore.get('signedOut') ? '' : (keyValueStore.get('userName') ?? ''))

/** To whom pages without the client show what the device keeps. Where that is nobody, nothing outlives them: the next user would find it. */
export const notedOwner = (): string => notedUser() && nameOfOwner(notedUser(), location.host)
