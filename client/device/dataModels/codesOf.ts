import { nameInStorage } from '../../core/storage/keyOwner.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'

const logStart = 'OFFLINE-DATAMODEL-LOG-'

/**
 * The codes under which an owner works here, which may not be what he signs in with: the keys of his logs have both. Without those that he has
 * under another name, too.
 */
export async function codesOf(owner: string): Promise<string[]> {
  const logs = (await ZynStorage.getKeys()).filter((key) => key.startsWith(logStart))
  const isHis = (key: string): boolean => nameInStorage(key, owner) !== undefined
  const own = logs.flatMap((key) => nameInStorage(key, owner) ?? [])
  const alone = own.filter((name) => !logs.some((key) => key.startsWith(`${name}_`) && !isHis(key)))
  return own.length ? [...new Set(alone)].map((name) => name.slice(logStart.length)) : [owner]
}
