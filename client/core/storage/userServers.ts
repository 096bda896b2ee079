import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { nameOfOwner, notedPlaces, notedServers, type Place, placesKey, serversKey } from '../../../kit/stores/noted.ts'
import { serverName } from '../serverName.ts'
import { session } from '../session.ts'
import { pageValues } from './pageValues.ts'

const nameOf = (server: string): string => serverName(server) || location.host

/** Under which name the phone keeps what belongs to a user. */
export const ownName = (user: string, server = session.server.hostUrl): string => nameOfOwner(user, nameOf(server))

/** The same for whoever works in this page. It is made from the name with which he has signed in, not from his user code. */
export const presentOwner = (): string => ownName(String(pageValues.get('userName')))

/** Where he works, for `nameOfPlace`. Some things lie under his code instead. */
export const presentPlace = (user = String(pageValues.get('userName'))): Place => ({
  user,
  server: nameOf(session.server.hostUrl),
  application: pageValues.get('conApplNm'),
  site: pageValues.get('siteCode'),
})

/** Whether servers have been noted on this device: not before the first start of this version. */
export const hasServers = (): boolean => notedServers() !== undefined

/** All for whom something may lie here, in small letters. */
export const notedUsers = (): string[] => Object.keys(notedServers() ?? {})

/** Notes servers for users who have none yet. A list that can't be read any more is made anew: nobody could come in without it. */
export function noteServers(users: Iterable<readonly [user: string, server: string]>): void {
  const noted = notedServers() ?? {}
  for (const [user, server] of users) noted[user.toLowerCase()] ??= nameOf(server)
  keyValueStore.set(serversKey, JSON.stringify(noted))
}

function changeAddresses(user: string, server: string, change: (addresses: string[]) => string[]): void {
  const noted = notedServers() ?? {}
  const owner = ownName(user, server).toLowerCase()
  const name = owner === user.toLowerCase() ? owner : `@${owner}`
  noted[name] = change((noted[name] ?? nameOf(server)).split(' ')).join(' ')
  keyValueStore.set(serversKey, JSON.stringify(noted))
}

/** A server has another address, too: there its user finds what is kept for him. */
export const addAddress = (user: string, server: string, address: string): void =>
  changeAddresses(user, server, (all) => [...new Set([...all, nameOf(address)])])

/** Nothing of this user leads to that address any more: whoever comes in there by the same code is somebody else. */
export const dropAddress = (user: string, address: string): void =>
  changeAddresses(user, address, (all) => (all.length > 1 ? all.filter((one) => one !== nameOf(address)) : all))

export const hasPlaces = (): boolean => notedPlaces() !== undefined

/** Notes where a user works who has no place yet: what is kept for him there needs no more than his name. He may have several. */
export function notePlace(owners: readonly string[], application = '', site = ''): void {
  const noted = notedPlaces() ?? {}
  const names = owners.map((owner) => owner.toLowerCase())
  const first = names.flatMap((name) => (noted[name] ? [noted[name]] : []))[0] ?? [application, site]
  for (const name of names) noted[name] ??= first
  keyValueStore.set(placesKey, JSON.stringify(noted))
}
