/*
 * Takes a stored connection off the device once the user agrees, and with a user's last one also
 * what the device keeps for him. The record goes first, and the cached keys follow only if that
 * worked, so a failure there leaves everything as it was. `question` counts the unsent entries
 * merely to tell the user that they stay. `removeUser` runs last, because it needs to know that no
 * other connection of the same user remains.
 */
import { debug, logged } from '../../../kit/log.ts'
import { shared } from '../../../kit/shared.ts'
import { protectedStore } from '../../../kit/stores/protectedStore.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { updateActiveStatus } from '../../../wire/signIn/activeStatus.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { noteSites } from '../../core/storage/keyOwner.ts'
import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { offlineStore } from '../../offline/queue/offlineStore.ts'
import { isOf } from '../../offline/queue/queue.ts'
import { forgetCredentials } from '../credentials/keptPassword.ts'
import { setDefaultApplication } from '../workplace/defaultApplication.ts'
import { cachedKeys, keysOfUser } from './cachedKeys.ts'
import { deviceIdKey, storedConnections } from './connections.ts'
import { isMistakable, isSameUser, prefixOf, type StoredConnection, serverOf } from './StoredConnection.ts'
import { text } from './texts.ts'

/** Takes a connection off this device, if the user wants it. What he has entered and not yet sent stays. False: the connection is still there. */
export const removeConnection = shared(async (key: string): Promise<boolean> => {
  const connections = await storedConnections()
  const record = connections.get(key)
  // Already gone is what the caller wanted, so this counts as success and asks nothing.
  if (!record) return true
  if (!(await ZynAlert.confirmLoss(await question(record, connections.values()), text.remove, text.keep))) return false
  // Nothing else has been touched yet: if this fails, the connection remains whole and `false` is
  // true to the facts.
  if (!(await ZynStorage.removeStoredItem(key))) {
    await ZynAlert.showAlert(text.connectionNotRemoved)
    return false
  }
  for (const name of await cachedKeys(key)) await ZynStorage.removeStoredItem(name)
  await protectedStore.remove(`${prefixOf(key)}AuthenticateURL`)
  // Older versions haven't noted them.
  noteSites([...connections.values()].map(({ selectedSiteCode = '' }) => selectedSiteCode))
  // The map was read before the removal. Were the record still in it, it would count as another
  // connection of its own user and `isLast` would never hold. It goes only after `noteSites`,
  // which thus gets the removed connection's site as well.
  connections.delete(key)
  // With DEMO at SFA and SFAX, removing SFA finds SFAX and gives false; removing SFAX then finds
  // none and gives true.
  const isLast = ![...connections.values()].some((other) => isSameUser(other, record))
  if (isLast) await logged('MZLogin', 'deleteApplns', () => removeUser(record))
  return true
})

/**
 * `all` comes from `Map.values()` and can be run through only once, so it serves `isMistakable`
 * and nothing else here.
 */
async function question(record: StoredConnection, all: Iterable<StoredConnection>): Promise<string> {
  const { curUser = '', currhostUrl = '', selectedAppName = '', curDescrLable } = record
  // The count below is taken from the queue in memory, which must be loaded first.
  await offlineStore.load()
  const owner = { user: curUser, server: currhostUrl, application: selectedAppName }
  // An entry that names no application is let through as well as one of this application.
  const waiting = offlineStore.queue.filter((one) => isOf(one, owner) && [selectedAppName, ''].includes(one.owner.application))
  const whose = isMistakable(record, all) ? `${curUser}, ${serverOf(record)}` : curUser
  // An empty label falls back to the application too, as `||` is used: "Warehouse (DEMO)" or "WMS
  // (DEMO)".
  const words = fillIn(text.removeConnection, `${curDescrLable || selectedAppName} (${whose})`)
  return waiting.length ? `${words}\n${fillIn(text.entriesStay, waiting.length)}` : words
}

/** After a user's last connection: what let him in on this device goes, and the server is told that he doesn't use it any more. */
async function removeUser({ curUser = '', currhostUrl = '' }: StoredConnection): Promise<void> {
  // Read now because its key is removed below, while the request at the end still has to name the
  // device.
  const device = await ZynStorage.getItem(deviceIdKey(curUser))
  await forgetCredentials(curUser, currhostUrl)
  await setDefaultApplication(curUser, currhostUrl, null)
  await ZynStorage.removeItem(deviceIdKey(curUser))
  // The rest looks for data by user name, and without one there is nothing to go by.
  if (!curUser) return
  const { forgetUserData } = await import('../../device/forgetUserData.ts')
  await forgetUserData(curUser, currhostUrl)
  for (const name of await keysOfUser(ownName(curUser, currhostUrl))) await ZynStorage.removeStoredItem(name)
  if (session.hostedMode) return
  // Nobody waits for it: the connection is gone, whether its server answers or not.
  void ask(updateActiveStatus, { user: curUser, device }, { server: currhostUrl, sender: 'anybody', busy: false }).then(({ kind }) =>
    debug(`updateActiveStatus ===> ${kind}`),
  )
}
