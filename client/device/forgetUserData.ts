import { logged } from '../../kit/log.ts'
import { tell } from '../core/news.ts'
import { forgetValues } from '../core/storage/keptForUser.ts'
import { ownName } from '../core/storage/userServers.ts'
import { letUploadedGo } from './caches/ContentCache.ts'
import { codesOf } from './dataModels/codesOf.ts'
import { forgetCopies } from './dataModels/scopeCopies.ts'
import { documentCopies } from './files/documentCopies.ts'
import { forgetFigures } from './forgetFigures.ts'

/** A user has taken his last connection off this device: what was kept for him goes. What he hasn't sent yet stays. */
export async function forgetUserData(user: string, server: string): Promise<void> {
  const owner = ownName(user, server)
  const codes = (await codesOf(owner)).map((code) => ownName(code, server))
  const all: Record<string, () => Promise<unknown>> = {
    // He may have no data models, and have opened no documents.
    forgetDataModels: () => forgetCopies(codes).catch(() => {}),
    forgetCopies: () => documentCopies.forget(owner).catch(() => {}),
    letUploadedGo: () => letUploadedGo(owner),
    forgetValues: async () => forgetValues(owner),
    forgetFigures: () => Promise.all([...new Set([owner, ...codes])].map(forgetFigures)),
  }
  for (const [name, work] of Object.entries(all)) await logged('forgetUserData', name, async () => void (await work()))
  tell('user removed', { owner })
}
