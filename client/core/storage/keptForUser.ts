import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { nameOfOwner, nameOfPlace } from '../../../kit/stores/noted.ts'
import { pageValues } from './pageValues.ts'
import { presentOwner, presentPlace } from './userServers.ts'

/** The SQL store of the page lies under such keys. */
const ofSqlStore = /^kvvfs-local-/
/** Calls of a day, for its report. */
export const ofDay = /_(StrgCode|ActivityType|OthParticipant|LocalityDetails|LocalityCode|OrderOfVisit)$/
const ofReports = /._(LAST|SAVED|MAX)_DCR_DATE(_DISP)?$/
const ofDocuments = /^(attachments_list_<|attch_data_)/

type IsMeant = (key: string) => boolean
const like =
  (...patterns: readonly RegExp[]): IsMeant =>
  (key) =>
    patterns.some((pattern) => pattern.test(key))

/** What the phone keeps under keys that name no user, because page scripts look for it there; with the keys that say whose it is. */
const families: readonly (readonly [ownerKey: string, isMeant: IsMeant])[] = [
  ['DOCUMENTS_OF', like(ofDocuments)],
  ['VALUES_OF', like(ofDay, ofReports, ofSqlStore)],
]

/** How keys begin that name their user, for page scripts, but not the application and the site for which they hold. */
const ofPlace = ['OFFLINE-OBJ-', 'TodaysServlet_', 'UserActSummary_', 'dashboard_list_']

const keysLike = (...patterns: readonly RegExp[]): string[] => keyValueStore.keys().filter(like(...patterns))

/** How the name begins under which a value waits for its user. */
const asideStart = (owner: string): string => `KEPT:${encodeURIComponent(owner)}:`
/** It ends with a sign of its own, because scripts look for keys by their ends. */
const asideName = (owner: string, key: string): string => `${asideStart(owner)}${key}:`

function rename(from: string, to: string): void {
  const value = keyValueStore.get(from) ?? ''
  const isCopied = keyValueStore.set(to, value)
  keyValueStore.remove(from)
  // A full device has room for it only once.
  if (!isCopied && !keyValueStore.set(to, value)) keyValueStore.set(from, value)
}

/** Stands before the name of the owner while his values are put aside or brought back. Whoever looks next goes on with that. */
const moving = '>'

/** False when they were there already. `first`: whose they are where older versions have noted nobody. */
function bringFamily(owner: string, ownerKey: string, isMeant: IsMeant, first = owner): boolean {
  const noted = keyValueStore.get(ownerKey)
  if (noted === owner) return false
  const before = (noted ?? first).replace(moving, '')
  if (before !== owner) {
    keyValueStore.set(ownerKey, moving + before)
    for (const key of keyValueStore.keys().filter(isMeant)) rename(key, asideName(before, key))
  }
  keyValueStore.set(ownerKey, moving + owner)
  const start = asideStart(owner)
  for (const name of keysLike(/^KEPT:/)) {
    const key = name.slice(start.length, -1)
    if (name.startsWith(start) && isMeant(key)) rename(name, key)
  }
  keyValueStore.set(ownerKey, owner)
  return true
}

let moves = 0

/** Puts aside what lies there for anybody else, and brings back what is this user's. */
function bringValuesOf(owner: string): void {
  const moved = families.map(([ownerKey, isMeant]) => bringFamily(owner, ownerKey, isMeant))
  if (moved.includes(true)) moves++
}

/**
 * The same for the user of this page. Another page of the device may have another one, so each look makes sure. Gives back how often values
 * have been moved from here: what was read before the last time may be somebody else's.
 */
export function bringOwnValues(): number {
  if (pageValues.get('userName')) bringValuesOf(presentOwner())
  return moves
}

const placeKey = (owner: string): string => `PLACE_OF:${encodeURIComponent(owner)}:`

/** The user of this page stands at another place: his keys have what belongs there. `users`: his names. */
export function bringPlaceValues(users: readonly string[]): void {
  for (const place of users.map(presentPlace)) {
    const owner = nameOfOwner(place.user, place.server)
    bringFamily(nameOfPlace(place), placeKey(owner), (key) => ofPlace.some((start) => key === start + owner), owner)
  }
}

/** Does something where the values of another user lie in their places. It may not wait: nobody else meets them there. */
export function amongValuesOf<Found>(owner: string, work: () => Found): Found {
  bringValuesOf(owner)
  try {
    return work()
  } finally {
    bringOwnValues()
  }
}

const forget = (...patterns: readonly RegExp[]): void => {
  for (const key of keysLike(...patterns)) keyValueStore.remove(key)
}
/** Deletes what was kept for a user, but for his SQL store, where records may wait to be sent. */
export function forgetValues(owner: string): void {
  amongValuesOf(owner, () => forget(ofDay, ofReports, ofDocuments))
  const names = ofPlace.map((start) => start + owner)
  const isHis = (key: string): boolean => key === placeKey(owner) || names.some((name) => key === name || key.endsWith(`:${name}:`))
  for (const key of keyValueStore.keys()) if (isHis(key)) keyValueStore.remove(key)
}
/** Of the user whose values lie in their places. */
export const hasSqlStore = (): boolean => keysLike(ofSqlStore).length > 0
export const forgetSqlStore = (): void => forget(ofSqlStore)

function ownStore(): typeof keyValueStore {
  bringOwnValues()
  return keyValueStore
}

export const keptForUser = {
  get: (key: string): string | null => ownStore().get(key),
  set: (key: string, value: string): boolean => ownStore().set(key, value),
  remove: (key: string): void => ownStore().remove(key),
  keys(pattern: RegExp): string[] {
    bringOwnValues()
    return keysLike(pattern)
  },
}
