import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { globalKey } from '../globalKey.ts'

const storageKey = (userId: string): string => globalKey(`${userId}_APP_NAME`)

/** The application into which a user comes without being asked, by its code; empty while he has chosen none. */
export const defaultApplication = (userId: string): Promise<string> => ZynStorage.getItem(storageKey(userId))
export const setDefaultApplication = (userId: string, application: string): Promise<boolean> =>
  ZynStorage.setItem(storageKey(userId), application)
