import { session } from '../core/session.ts'
import type { Owner } from './StoredTransaction.ts'

/** Whoever is signed in now, and where. */
export const currentOwner = (): Owner => ({
  user: session.user.userID,
  server: session.server.hostUrl,
  application: session.application.conApplNm,
})

/** The raw key of an object's own list. Without stored connections all objects share the one under the empty key. */
export const objectKey = (object: string): string => (session.page.userConnections ? session.connectionKeyPrefix + object : '')
