import { isOnline } from '../../../bridges/phone/network.ts'
import { logged } from '../../../kit/log.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { openScreen } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { isCurrentVersion } from '../../device/versionCheck.ts'
import { savedPassword } from '../credentials/keptPassword.ts'
import { storedPin } from '../credentials/pin.ts'
import { unlock } from '../credentials/unlock.ts'
import { mayEndEntries } from '../endEntries.ts'
import { tellError } from '../login/insist.ts'
import { beginSignIn, signIn } from '../signIn.ts'
import { formerWorkplace, isBack } from '../workplace/formerWorkplace.ts'
import { storedConnections } from './connections.ts'
import { PasswordPage } from './PasswordPage.ts'
import { prefixOf, type StoredConnection, serverOf } from './StoredConnection.ts'
import { signInKept } from './signInKept.ts'
import { text } from './texts.ts'

type Way = 'at once' | 'unlock' | 'password'

/** How a user comes back to a connection. `isOnly`: the device has no other connection, so the tap can't have been meant for another user. */
export async function wayIn({ curUser = '', currhostUrl }: StoredConnection, isOnly: boolean): Promise<Way> {
  if (isOnly && (await savedPassword(curUser, currhostUrl))) return 'at once'
  if (isOnly && signIn.left === 'unheard') return 'password'
  const mustHavePin = session.hostedMode || (isOnly && !isOnline())
  if (mustHavePin) return (await storedPin(curUser, currhostUrl)) ? 'unlock' : 'password'
  return (await isCurrentVersion()) ? 'unlock' : 'password'
}

/** The road of a tile: from a connection of before to its first page, by whatever its user has left here. */
export async function openConnection(key: string, from: WallToWallPanel): Promise<void> {
  await logged('ZynApplicationsPanel', 'CommandExceute', () => open(key, from), tellError(text.connectionException))
}

/** Whether a connection leads back to where an entry waits since the session was lost. Any other one drops it. */
function leadsBack(record: StoredConnection): boolean {
  const { application, site } = formerWorkplace()
  const { curUser = '', selectedAppName, selectedSiteCode } = record
  return selectedAppName === application && selectedSiteCode === site && isBack(curUser, serverOf(record))
}

async function open(key: string, from: WallToWallPanel): Promise<void> {
  const connections = await storedConnections()
  const record = connections.get(key)
  if (!record) return
  session.connectionKeyPrefix = prefixOf(key)
  session.server.hostUrl = record.currhostUrl ?? ''
  let way: Way | Awaited<ReturnType<typeof unlock>> = await wayIn(record, connections.size === 1)
  beginSignIn({})
  if (!leadsBack(record) && !(await mayEndEntries())) return
  if (way === 'unlock') way = await unlock(record, from)
  if (way === 'at once' || way === 'unlocked') await signInKept(record, from)
  else if (way === 'password' || way === 'refused') new PasswordPage(record, from, way === 'password').enter()
  else if (way === 'one-time code') await openScreen('oneTimeCode', { mobile: '' }, from)
}
