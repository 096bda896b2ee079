import { readMap, writeMap } from '../../../kit/lists.ts'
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

/** Stands in a record where the server has no description; readers look for its first two words. */
export const noDescription = 'No description available'
export const descriptionOf = ({ curAppDesc = '' }: StoredConnection): string => (curAppDesc.includes('No description') ? '' : curAppDesc)

/** "0": this application wants a network for everything. */
export const connectionModeOf = ({ appConnOpt = '' }: StoredConnection): ConnectionMode =>
  ['', '0'].includes(appConnOpt.trim()) ? 'ONLINE' : 'AUTO'

/** The server to which it leads, and to which its password goes. */
export const serverOf = ({ currhostUrl, curServerIP = '' }: StoredConnection): string => serverName(currhostUrl ?? curServerIP)

/** A namesake at another server is somebody else. A hosted page knows its own server only. */
export const isSameUser = (one: StoredConnection, other: StoredConnection, hosted = session.hostedMode): boolean =>
  one.curUser?.toLowerCase() === other.curUser?.toLowerCase() && (hosted || serverOf(one) === serverOf(other))

/** Whether a user would take one for the other: then each says where it leads. */
export function isMistakable(record: StoredConnection, all: Iterable<StoredConnection>): boolean {
  const words = ({ curUser = '', curDescrLable = '', selectedAppName = '' }: StoredConnection): string =>
    `${curUser}\n${curDescrLable || selectedAppName}`.toLowerCase()
  return [...all].filter((one) => words(one) === words(record)).length > 1
}

const start = 'h:'
/** The second part: whose it is, where the application's first key on this device is somebody else's. */
export const recordKey = (application: string, ...whose: string[]): string => start + [application, ...whose].join('@')
export const isRecordKey = (key: string): boolean => key.startsWith(start)

/** What a connection keeps on the device lies under keys that hold this. */
export const prefixOf = (key: string): string => `/${key}./`

export const writeRecord = (record: StoredConnection): string => writeMap(record)
export const readRecord = (text: string): StoredConnection => readMap(text)
