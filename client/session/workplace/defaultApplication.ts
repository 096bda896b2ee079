import { ZynStorage } from '../../core/ZynStorage.ts'

/** It holds for every site, and is read before there is one. */
function storageKey(userId: string): string {
  const key = `${userId}_APP_NAME`
  ZynStorage.addGlobalKey(key)
  return key
}

/** The application into which a user comes without being asked, by its code; empty while he has chosen none. */
export const defaultApplication = (userId: string): Promise<string> => ZynStorage.getItem(storageKey(userId))
export const setDefaultApplication = (userId: string, application: string): Promise<boolean> =>
  ZynStorage.setItem(storageKey(userId), application)
