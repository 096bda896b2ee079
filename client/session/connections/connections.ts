import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { outdated } from '../../core/requests/outdated.ts'
import { session } from '../../core/session.ts'
import { bringPlaceValues } from '../../core/storage/keptForUser.ts'
import { nameInStorage, noteSites } from '../../core/storage/keyOwner.ts'
import { addAddress, notePlace, ownName, presentOwner } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { globalKey } from '../globalKey.ts'
import { signIn } from '../signIn.ts'
import { text } from '../texts.ts'
import {
  isRecordKey,
  isSameUser,
  prefixOf,
  readRecord,
  recordKey,
  type StoredConnection,
  serverOf,
  writeRecord,
} from './StoredConnection.ts'

/** Under which id the server knows this device for a user. */
export const deviceIdKey = (userId: string): string => globalKey(`${userId}_deviceId`)

/** The connections on this device, by their keys. */
export async function storedConnections(): Promise<Map<string, StoredConnection>> {
  const keys = (await ZynStorage.getKeys()).filter(isRecordKey).sort()
  const records = await Promise.all(keys.map(async (key) => readRecord(await ZynStorage.getItem(globalKey(key)))))
  return new Map(keys.map((key, index) => [key, records[index] ?? {}]))
}

/** The key of the stored connection to which the present prefix belongs. */
const currentKey = (): string => session.connectionKeyPrefix.slice(1, -2)

export const currentConnection = async (): Promise<StoredConnection | undefined> => (await storedConnections()).get(currentKey())

/** Under which key the present user has his connection to an application, or will have it: whoever else shares the phone keeps his. */
export async function ownKey(application: string): Promise<string> {
  const { record, connection, hosted } = signIn
  const stored = await storedConnections()
  const changed = connection === 'edit' ? stored.get(currentKey()) : undefined
  // The user of a connection may change its server: it stays the same connection.
  if (changed?.selectedAppName === application && isSameUser(changed, record, true)) return currentKey()
  const own = [...stored].find(([, one]) => one.selectedAppName === application && isSameUser(one, record, hosted))
  if (own) return own[0]
  const user = (record.curUser ?? '').toUpperCase()
  const names = [[], [user], [user, serverOf(record)], [user, serverOf(record), String(Date.now())]]
  return names.map((whose) => recordKey(application, ...whose)).find((key) => !stored.has(key))!
}

/** How the name of the present user is written on this device: phones begin it with a capital as they like, and his server needn't say his code. */
export async function usualName(): Promise<string> {
  const { userId: curUser, serverUrl: currhostUrl, hosted } = signIn
  const own = [...(await storedConnections()).values()].find((one) => isSameUser(one, { curUser, currhostUrl }, hosted))
  return own?.curUser ?? curUser
}

/**
 * Whoever corrects the address of his connection's server finds there what is kept for him, unless he has another connection there. `users`: his
 * names.
 */
export async function noteCorrection(users: readonly string[]): Promise<void> {
  const { userId: curUser, serverUrl: currhostUrl, connection } = signIn
  const stored = connection === 'edit' ? await storedConnections() : undefined
  const changed = stored?.get(currentKey())
  if (!stored || !changed || !isSameUser(changed, { curUser }, true)) return
  if ([...stored.values()].some((one) => isSameUser(one, { curUser, currhostUrl }))) return
  for (const user of users) addAddress(user, changed.currhostUrl ?? '', currhostUrl)
}

/** Whether the user has this connection already. The one that he is changing doesn't count. */
export async function isStored(wanted: StoredConnection): Promise<boolean> {
  const stored = await storedConnections()
  if (signIn.connection === 'edit') stored.delete(currentKey())
  return [...stored.values()].some((one) => one.selectedAppName === wanted.selectedAppName && isSameUser(one, wanted, signIn.hosted))
}

/** After the choice of the site: the user can come back to this connection, also without a network. */
export async function storeConnection(): Promise<void> {
  const { record } = signIn
  const key = globalKey(await ownKey(session.application.conApplNm))
  const stored = await storedConnections()
  const before = stored.get(key) ?? {}
  const isKept = await ZynStorage.setItem(key, writeRecord(record))
  const counter = Number.parseInt(await ZynStorage.getItem('counter'), 10) || 0
  await ZynStorage.setItem('counter', String(counter + 1))
  const isOtherServer = before.curUser !== undefined && serverOf(before) !== serverOf(record)
  if (isOtherServer && isSameUser(before, record, true)) {
    stored.delete(key)
    const { followServer } = await import('./followServer.ts')
    await followServer(before, [...stored.values()])
  }
  await useConnection()
  await checkBuildVersion(isOtherServer)
  await ZynStorage.setItem(deviceIdKey(signIn.userId), signIn.deviceId)
  await ZynStorage.prepareFiles()
  if (!isKept) await ZynAlert.showAlert(text.connectionNotKept)
}

/** A newer server, or another one, may answer otherwise than this device remembers. */
export async function checkBuildVersion(isOtherServer = false): Promise<void> {
  const key = globalKey(`${session.connectionKeyPrefix}BUILD_NO`)
  const { buildNo } = session.user
  const before = await ZynStorage.getItem(key)
  const isNew = isOtherServer || (before !== '' && buildNo !== '' && before.toLowerCase() !== buildNo.toLowerCase())
  // Where there is no room to remember what must be renewed, the next sign-in finds the new build once more.
  if (!isNew || outdated.add(await replyKeys())) await ZynStorage.setItem(key, buildNo || before)
}

/** The keys of all that is kept for this connection, and for its user: not all replies have a connection in their keys. */
const replyKeys = async (): Promise<string[]> =>
  (await ZynStorage.getKeys()).filter(
    (name) => name.includes(session.connectionKeyPrefix) || nameInStorage(name, presentOwner()) !== undefined,
  )

/** From now on, what is kept on the device belongs to this connection and its site. */
export async function useConnection(): Promise<void> {
  const { application, user } = session
  notePlace([ownName(signIn.userId), ownName(user.userID)], application.conApplNm, application.siteCode)
  session.connectionKeyPrefix = prefixOf(await ownKey(application.conApplNm))
  await ZynStorage.setItem('curConnection', session.connectionKeyPrefix)
  await ZynStorage.setItem('conApplNm', application.conApplNm)
  await ZynStorage.setItem('siteCode', application.siteCode)
  bringPlaceValues([signIn.userId, user.userID])
  noteSites([application.siteCode])
  await ZynStorage.removeItem('signedOut')
}
