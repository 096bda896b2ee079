import { shared } from '../../../kit/shared.ts'
import { protectedStore } from '../../../kit/stores/protectedStore.ts'
import { hasPlaces, hasServers, notePlace, noteServers, ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { storedConnections } from './connections.ts'
import { prefixOf } from './StoredConnection.ts'

/** What older versions have kept for a user, by his code alone. */
const kept = [/^OFFLINE-OBJ-(.+)$/, /^(.+)_isPasswordStore$/, /^iPin_(.+)$/]

/** Once a device, before anybody signs in: at which server each user has worked for whom something is kept here, and where he was last. */
export const noteFormerServers = shared(async (): Promise<void> => {
  if (hasServers() && hasPlaces()) return
  const last = ZynStorage.getLocalItem('curConnection')
  const isLast = ([key]: [string, unknown]): number => (prefixOf(key) === last ? 0 : 1)
  const connections = [...(await storedConnections())].sort((one, other) => isLast(one) - isLast(other)).map(([, record]) => record)
  if (!hasServers()) {
    const own = connections.map(({ curUser = '', currhostUrl = '' }) => [curUser, currhostUrl] as const)
    const server = ZynStorage.getLocalItem('hostUrl')
    const names = [...(await ZynStorage.getKeys()), ...(await protectedStore.keys())]
    const others = names.flatMap((name) => kept.flatMap((pattern) => pattern.exec(name)?.[1] ?? []))
    noteServers([...own, ...(server === null ? [] : others.map((user) => [user, server] as const))])
  }
  for (const { curUser = '', currhostUrl = '', selectedAppName, selectedSiteCode } of connections)
    notePlace([ownName(curUser, currhostUrl)], selectedAppName, selectedSiteCode)
})
