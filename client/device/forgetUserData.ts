import { logged } from '../../kit/log.ts'
import { tell } from '../core/news.ts'
import { forgetValues } from '../core/storage/keptForUser.ts'
import { ownName } from '../core/storage/userServers.ts'
import { letUploadedGo } from './caches/ContentCache.ts'
import { forgetDataModels } from './dataModels/forgetDataModels.ts'
import { documentCopies } from './documentCopies.ts'
import { forgetFigures } from './forgetFigures.ts'

/** A user has taken his last connection off this device: what was kept for him goes. What he hasn't sent yet stays. */
export async function forgetUserData(user: string, server: string): Promise<void> {
  const owner = ownName(user, server)
  const all: Record<string, () => Promise<unknown>> = {
    forgetDataModels: () => forgetDataModels(user, server),
    forgetCopies: () => documentCopies.forget(owner).catch(() => {}), // he may have opened none
    letUploadedGo: () => letUploadedGo(owner),
    forgetValues: async () => forgetValues(owner),
    forgetFigures: () => forgetFigures(owner),
  }
  for (const [name, work] of Object.entries(all)) await logged('forgetUserData', name, async () => void (await work()))
  tell('user removed', { owner })
}
