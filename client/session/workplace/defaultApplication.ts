import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { globalKey } from '../globalKey.ts'

const storageKey = (userId: string, serverUrl: string): string => globalKey(`${ownName(userId, serverUrl)}_APP_NAME`)

/** The application into which a user of this server comes without being asked, by its code; empty while he has chosen none. */
export const defaultApplication = (userId: string, serverUrl: string): Promise<string> => ZynStorage.getItem(storageKey(userId, serverUrl))
/** Null: he is asked again. */
export const setDefaultApplication = (userId: string, serverUrl: string, application: string | null): Promise<boolean> =>
  ZynStorage.setItem(storageKey(userId, serverUrl), application)
