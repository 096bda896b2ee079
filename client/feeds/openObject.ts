import { isOnline } from '../../bridges/phone/network.ts'
import { logged } from '../../kit/log.ts'
import { shared } from '../../kit/shared.ts'
import type { ExplorerMenuEntry } from '../../wire/explorer.ts'
import { ofUser } from '../core/ofUser.ts'
import { currentPage, openPages, wayBack } from '../core/pages.ts'
import { type MenuEntry, openScreen } from '../core/screens.ts'
import { onTablet, session } from '../core/session.ts'
import type { WallToWallPanel } from '../core/WallToWallPanel.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { isOfflineObject } from '../objects/offlineObjects.ts'
import { text } from './texts.ts'

export const isFolder = ({ kind }: ExplorerMenuEntry): boolean => kind === 'A'
export const isFrozen = ({ freeze }: ExplorerMenuEntry): boolean => freeze.toLowerCase() === 'true'

/** There is no network now, and the object isn't made to do without. */
export const needsNetwork = (entry: ExplorerMenuEntry): boolean => !isOnline() && !isFolder(entry) && !isOfflineObject(entry.objName)

export const toMenuEntry = ({ objName, objType, title, id }: ExplorerMenuEntry): MenuEntry => ({ name: objName, type: objType, title, id })

/** What was opened last, and its page. */
const last = ofUser<{ id?: string; page?: WallToWallPanel }>(() => ({}))

/** Beside the menu of a tablet the object of this entry is in sight: its page, or one that the user has opened from there. */
export function shownPage({ id }: ExplorerMenuEntry): WallToWallPanel | undefined {
  const { id: shown, page } = last()
  return onTablet() && page && id === shown ? openPages().find((open) => wayBack(open).includes(page)) : undefined
}

/** A tap on an object. The next one counts when this one has led somewhere. */
export const openObject = shared(async (entry: ExplorerMenuEntry, from: WallToWallPanel): Promise<void> => {
  if (isFrozen(entry)) return ZynAlert.showAlert(entry.freezeMessage || text.frozen)
  const shown = shownPage(entry)
  if (shown) return shown.enter()
  if (session.connectionMode === 'AUTO' && session.offlineAccessFlag === '0' && needsNetwork(entry))
    return ZynAlert.showAlert(text.networkRequired)
  const tell = (error: string): void => void ZynAlert.showAlert(text.entryException + error)
  await logged('ZynExplorerPanel', 'openEntry', () => openScreen('object', { object: toMenuEntry(entry) }, from), tell)
  Object.assign(last(), { id: entry.id, page: currentPage() })
})
