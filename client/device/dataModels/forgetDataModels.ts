import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { deleteDirectory } from '../files.ts'

const logStart = 'OFFLINE-DATAMODEL-LOG-'
const starts = [logStart, 'DATA_MODEL_', 'refresh_datamodel_list-']

/**
 * Deletes the data models of a user who leaves this device. Their files lie under his user code, which may not be what he signs in with: the
 * keys of his logs have both.
 */
export async function forgetDataModels(user: string, server: string): Promise<void> {
  const end = `_${ownName(user, server)}`
  const keys = (await ZynStorage.getKeys()).filter((key) => starts.some((start) => key.startsWith(start)))
  // Behind the user's name stands his site.
  const nameOf = (key: string): string => key.slice(0, key.lastIndexOf('_'))
  const own = keys.filter((key) => nameOf(key).endsWith(end))
  const others = keys.filter((key) => !own.includes(key))
  const codes = own.filter((key) => key.startsWith(logStart)).map((key) => nameOf(key).slice(logStart.length, -end.length))
  for (const key of own) await ZynStorage.removeStoredItem(key)
  // He may have another connection, with another name.
  for (const code of new Set(codes))
    if (!others.some((key) => key.startsWith(`${logStart}${code}_`)))
      await deleteDirectory(`scopeData/${ownName(code, server)}`).catch(() => {})
}
