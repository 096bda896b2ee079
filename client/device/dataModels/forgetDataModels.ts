import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { deleteDirectory } from '../files.ts'

const logStart = 'OFFLINE-DATAMODEL-LOG-'

/**
 * Deletes the data models of a user who leaves this device. Their files lie under his user code, which may not be what he signs in with: the
 * keys of his logs have both, and go later, with all his texts.
 */
export async function forgetDataModels(user: string, server: string): Promise<void> {
  const end = `_${ownName(user, server)}`
  // Behind the user's name stands his site.
  const logs = (await ZynStorage.getKeys())
    .filter((key) => key.startsWith(logStart))
    .map((key) => key.slice(logStart.length, key.lastIndexOf('_')))
  const own = logs.filter((log) => log.endsWith(end))
  // He may have another connection, with another name.
  for (const code of new Set(own.map((log) => log.slice(0, -end.length))))
    if (!logs.some((log) => log.startsWith(`${code}_`) && !own.includes(log)))
      await deleteDirectory(`scopeData/${ownName(code, server)}`).catch(() => {})
}
