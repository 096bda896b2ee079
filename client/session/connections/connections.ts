import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { outdated } from '../../core/requests/outdated.ts'
import { session } from '../../core/session.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { globalKey } from '../globalKey.ts'
import { signIn } from '../signIn.ts'
import { text } from '../texts.ts'
import { isRecordKey, prefixOf, readRecord, recordKey, type StoredConnection, writeRecord } from './StoredConnection.ts'

/** Under which id the server knows this device for a user. */
export const deviceIdKey = (userId: string): string => globalKey(`${userId}_deviceId`)

/** The connections on this device, by their keys. */
export async function storedConnections(): Promise<Map<string, StoredConnection>> {
  const keys = (await ZynStorage.getKeys()).filter(isRecordKey).sort()
  const records = await Promise.all(keys.map(async (key) => readRecord(await ZynStorage.getItem(globalKey(key)))))
  return new Map(keys.map((key, index) => [key, records[index] ?? {}]))
}

/** Under which key the present user has his connection to an application, or will have it: colleagues who share a phone keep theirs. */
export async function ownKey(application: string): Promise<string> {
  const { curUser = '' } = signIn.record
  const [first, own] = [recordKey(application), recordKey(application, curUser)]
  const stored = await storedConnections()
  const holder = stored.get(first)?.curUser ?? curUser
  return stored.has(own) || holder.toLowerCase() !== curUser.toLowerCase() ? own : first
}

/** The key of the record to which the present prefix belongs. */
const currentKey = (): string => session.connectionKeyPrefix.slice(1, -2)

export const currentConnection = async (): Promise<StoredConnection | undefined> => (await storedConnections()).get(currentKey())

/** Whether the user has this connection already. The one that he is changing doesn't count, and a hosted page has one server only. */
export async function isStored({ curUser, curServerIP, selectedAppName }: StoredConnection): Promise<boolean> {
  const stored = await storedConnections()
  if (signIn.connection === 'edit') stored.delete(currentKey())
  return [...stored.values()].some(
    (one) => one.curUser === curUser && one.selectedAppName === selectedAppName && (signIn.hosted || one.curServerIP === curServerIP),
  )
}

/** After the choice of the site: the user can come back to this connection, also without a network. */
export async function storeConnection(): Promise<void> {
  const { record } = signIn
  const key = globalKey(await ownKey(session.application.conApplNm))
  const before = readRecord(await ZynStorage.getItem(key))
  const isKept = await ZynStorage.setItem(key, writeRecord(record))
  const counter = Number.parseInt(await ZynStorage.getItem('counter'), 10) || 0
  await ZynStorage.setItem('counter', String(counter + 1))
  await useConnection()
  await checkBuildVersion(![undefined, record.curServerIP].includes(before.curServerIP))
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
  if (!isNew || outdated.add(await replyKeys())) await ZynStorage.setItem(key, buildNo)
}

/** Of what this connection keeps, and of what its user has for all of his. */
async function replyKeys(): Promise<string[]> {
  const own = `${session.user.userID}_`
  return (await ZynStorage.getKeys()).filter((name) => name.includes(session.connectionKeyPrefix) || name.startsWith(own))
}

/** From now on, what is kept on the device belongs to this connection and its site. */
export async function useConnection(): Promise<void> {
  const { application } = session
  session.connectionKeyPrefix = prefixOf(await ownKey(application.conApplNm))
  await ZynStorage.setItem('curConnection', session.connectionKeyPrefix)
  await ZynStorage.setItem('siteCode', application.siteCode)
  await ZynStorage.removeItem('signedOut')
}
