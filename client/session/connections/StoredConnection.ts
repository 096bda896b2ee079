import { readMap, writeMap } from '../../../kit/lists.ts'
import type { ConnectionMode } from '../../core/session.ts'

/** A connection that the user can come back to, one for each application. */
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

const start = 'h:'
export const recordKey = (application: string): string => start + application
export const isRecordKey = (key: string): boolean => key.startsWith(start)

/** What a connection keeps on the device lies under keys that hold this. */
export const prefixOf = (key: string): string => `/${key}./`

export const writeRecord = (record: StoredConnection): string => writeMap(record)
export const readRecord = (text: string): StoredConnection => readMap(text)
