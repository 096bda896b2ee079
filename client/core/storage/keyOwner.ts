import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { ownerOfPlace } from '../../../kit/stores/noted.ts'
import { readArray } from '../../../kit/texts/readObject.ts'
import { notedUsers } from './userServers.ts'

const sitesKey = 'USER_SITES'
const notedSites = (): string[] => readArray(keyValueStore.get(sitesKey) ?? '').map(String)

/** Notes where users of this device work, as far as such a code could be taken for the parts of a key. */
export function noteSites(codes: readonly string[]): void {
  const noted = notedSites()
  const found = codes.filter((code) => code.includes('_') && !noted.includes(code))
  if (found.length) keyValueStore.set(sitesKey, JSON.stringify([...noted, ...found]))
}

/**
 * Cuts off the owner with whom a text ends, wherever he works: the longest who fits, for J_SMITH ends like SMITH. `asked` may be somebody who
 * isn't noted.
 */
function cutOwner(ending: string, asked: string): { name: string; isAsked: boolean } | undefined {
  const text = ownerOfPlace(ending)
  const server = /@[\w.-]*$/.exec(text)?.[0].toLowerCase() ?? ''
  const owners = [asked.toLowerCase(), ...notedUsers().flatMap((user) => [user, user + server])]
  const fitting = owners.filter((one) => text.toLowerCase().endsWith(one)).sort((one, other) => other.length - one.length)
  return fitting[0] === undefined ? undefined : { name: text.slice(0, -fitting[0].length), isAsked: fitting[0] === owners[0] }
}

/** What a key "<name><owner>" names, where it is this owner's. So pages and components of the host look for what belongs to their user. */
export function nameAtOwner(key: string, owner: string): string | undefined {
  const found = cutOwner(key, owner)
  return found?.isAsked ? found.name : undefined
}

/** The same for "<name>_<owner>_<site>", as `ZynStorage` writes it. A site that isn't noted is what follows the last "_". */
export function nameInStorage(key: string, owner: string): string | undefined {
  const ends = [...notedSites(), key.slice(key.lastIndexOf('_') + 1)].map((site) => `_${site}`)
  const cuts = ends.filter((end) => key.endsWith(end)).map((end) => cutOwner(key.slice(0, -end.length), owner))
  const found = cuts.find((cut) => cut?.name.endsWith('_'))
  return found?.isAsked ? found.name.slice(0, -1) : undefined
}
