import { readMap, writeMap } from '../../../kit/lists.ts'
import type { ConnectionMode } from '../../core/session.ts'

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

const start = 'h:'
/** `user`: where somebody else on this device was in that application before him. */
export const recordKey = (application: string, user?: string): string => start + application + (user ? `@${user.toUpperCase()}` : '')
export const isRecordKey = (key: string): boolean => key.startsWith(start)

/** What a connection keeps on the device lies under keys that hold this. */
export const prefixOf = (key: string): string => `/${key}./`

export const writeRecord = (record: StoredConnection): string => writeMap(record)
export const readRecord = (text: string): StoredConnection => readMap(text)
