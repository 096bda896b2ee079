import { readMap, writeMap } from '../../../kit/texts/lists.ts'
import type { Application } from '../../../wire/signIn/applications.ts'
import { serverName } from '../../core/serverName.ts'
import { type ConnectionMode, session } from '../../core/session.ts'

/** A connection that its user can come back to, one for each of his applications. */
export type StoredConnection = Partial<
  Record<
    | 'curUser'
    | 'selectedDeviceType'
    | 'currhostUrl'
    | 'curServerIP'
    | 'curUserName'
    | 'selectedAppName'
    | 'curAppDesc'
    | 'appConnOpt'
    | 'curDescrLable'
    | 'selectedSiteCode'
    | 'selectedSiteDescr'
    | 'selectedSiteProfileId',
    string
  >
>

/** Stands in a stored connection whose application has no description; readers look for its first two words. */
export const noDescription = 'No description available'
export const descriptionOf = ({ curAppDesc = '' }: StoredConnection): string => (curAppDesc.includes('No description') ? '' : curAppDesc)

export const applicationOf = (record: StoredConnection): Application => ({
  code: record.selectedAppName ?? '',
  description: descriptionOf(record),
})

/** "0": this application wants a network for everything. */
export const connectionModeOf = ({ appConnOpt = '' }: StoredConnection): ConnectionMode =>
  ['', '0'].includes(appConnOpt.trim()) ? 'ONLINE' : 'AUTO'

/** The server to which a connection leads, and to which its password goes. */
export const serverOf = ({ currhostUrl, curServerIP = '' }: StoredConnection): string => serverName(currhostUrl ?? curServerIP)

/** Whether two connections are of one user: the same code at another server is somebody else. A hosted page knows its own server only. */
export const isSameUser = (one: StoredConnection, other: StoredConnection, hosted = session.hostedMode): boolean =>
  one.curUser?.toLowerCase() === other.curUser?.toLowerCase() && (hosted || serverOf(one) === serverOf(other))

/** Whether another connection reads the same: then each shows its server, too. */
export function isMistakable(record: StoredConnection, all: Iterable<StoredConnection>): boolean {
  const words = ({ curUser = '', curDescrLable = '', selectedAppName = '' }: StoredConnection): string =>
    `${curUser}\n${curDescrLable || selectedAppName}`.toLowerCase()
  return [...all].filter((one) => words(one) === words(record)).length > 1
}

const start = 'h:'
/** Under which key a connection is stored. `whose`: user and server, where the key of the application alone is somebody else's. */
export const recordKey = (application: string, ...whose: string[]): string => start + [application, ...whose].join('@')
export const isRecordKey = (key: string): boolean => key.startsWith(start)

/** The part of a key that says to which connection a kept value belongs. */
export const prefixOf = (key: string): string => `/${key}./`

/** What isn't known is left out: a browser doesn't say what kind of device it runs on. */
export const writeRecord = (record: StoredConnection): string =>
  writeMap(Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)))
export const readRecord = (text: string): StoredConnection => readMap(text)
