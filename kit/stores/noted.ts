import { readObject } from '../texts/readObject.ts'
import { keyValueStore } from './keyValueStore.ts'

export const serversKey = 'USER_SERVERS'

/**
 * User codes, in small letters, each with the server at which it names its user alone, or with several addresses of that one. "@<code>@<server>"
 * has the addresses of any other server that had to be corrected. Nothing where none have been noted, or the list can't be read.
 */
export const notedServers = (): Record<string, string> | undefined =>
  readObject(keyValueStore.get(serversKey) ?? '') as Record<string, string> | undefined

/**
 * Under which name the device keeps what belongs to a user. A code names one user at each server, so one server is noted for each code:
 * there the code alone is the name, as it always was. At any other server the server's name is added.
 */
export function nameOfOwner(user: string, server: string): string {
  const noted = notedServers() ?? {}
  const code = user.toLowerCase()
  const isAt = (name: string): boolean => noted[name]?.split(' ').includes(server) === true
  if (noted[code] === undefined || isAt(code)) return user
  const corrected = Object.keys(noted).find((name) => name.startsWith(`@${code}@`) && isAt(name))
  // Folders bear this name, too, and few signs are allowed there.
  return user + (corrected?.slice(code.length + 1) ?? `@${server.replace(/[^\w.-]/g, '_')}`)
}

/** Where something belongs. What doesn't depend on the application, or on the site, leaves that out. */
export interface Place {
  user: string
  server: string
  application?: string | null | undefined
  site?: string | null | undefined
}

export const placesKey = 'USER_PLACES'

/**
 * Names of owners, in small letters, each with the application and the site that his name alone stands for. There lies, too, what older versions
 * have kept without a place.
 */
export const notedPlaces = (): Record<string, [application: string, site: string]> | undefined =>
  readObject(keyValueStore.get(placesKey) ?? '') as Record<string, [string, string]> | undefined

/**
 * Under which name the device keeps what belongs to a user in an application, at a site. At his first place that is his own name, elsewhere what
 * differs is added: "ANN(WMS)", "ANN(,CPH01)", "ANN(WMS,CPH01)". Whoever waits for an answer takes the name before he asks: its user may have
 * moved on when it comes.
 */
export function nameOfPlace({ user, server, application, site }: Place): string {
  const owner = nameOfOwner(user, server)
  const first = notedPlaces()?.[owner.toLowerCase()]
  if (!first) return owner
  const others = [application ?? '', site ?? ''].map((part, index) => (part === first[index] ? '' : part))
  const [work, at] = others.map((part) => part.replace(/[^\p{L}\p{N}_.-]/gu, '_'))
  return work || at ? `${owner}(${work}${at && `,${at}`})` : owner
}

/** Whose the things are that are kept under such a name. */
export const ownerOfPlace = (name: string): string => name.replace(/\([^()]*\)$/, '')

/**
 * Whom the client has noted as signed in; empty where that is nobody. The name stays after a sign-out, for the login, and says nothing until
 * somebody stands on his first page again.
 */
export const notedUser = (): string => (keyValueStore.get('signedOut') ? '' : (keyValueStore.get('userName') ?? ''))

/** To whom pages without the client show what the device keeps. Where that is nobody, nothing outlives them: the next user would find it. */
export const notedOwner = (): string => notedUser() && nameOfOwner(notedUser(), location.host)

/** The same for what depends on his application and site, too. */
export const notedPlace = (): string =>
  notedUser() &&
  nameOfPlace({
    user: notedUser(),
    server: location.host,
    application: keyValueStore.get('conApplNm'),
    site: keyValueStore.get('siteCode'),
  })
