import { session } from '../../core/session.ts'
import type { Owner } from './StoredTransaction.ts'

/** Whoever is signed in now, and where. */
export function currentOwner(): Owner {
  const { conApplNm, title, siteCode, siteName } = session.application
  const words = [session.page.userConnections ? title : conApplNm, siteName || siteCode]
  return {
    user: session.user.userID,
    server: session.server.hostUrl,
    application: conApplNm,
    site: siteCode,
    workplace: words.filter(Boolean).join(', '),
  }
}

/** The raw key of an object's own list. Without stored connections all objects share the one under the empty key. */
export const objectKey = (object: string): string => (session.page.userConnections ? session.connectionKeyPrefix + object : '')
