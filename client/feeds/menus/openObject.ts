import { isOnline } from '../../../bridges/phone/network.ts'
import { logged } from '../../../kit/log.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { shared } from '../../../kit/shared.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { noteOpened, pageBelow, shownPage } from '../../core/frame/besideMenu.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { canOpen, type MenuEntry, openScreen } from '../../core/screens.ts'
import { session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { isOfflineObject } from '../../objects/details/offlineObjects.ts'
import { text as objects } from '../../objects/texts.ts'
import { text } from '../texts.ts'

export const isFolder = ({ kind }: ExplorerMenuEntry): boolean => kind === 'A'
export const isFrozen = ({ freeze }: ExplorerMenuEntry): boolean => freeze.toLowerCase() === 'true'

/** There is no network now, and the object isn't made to do without. */
export const needsNetwork = (entry: ExplorerMenuEntry): boolean => !isOnline() && !isFolder(entry) && !isOfflineObject(entry.objName)

export const toMenuEntry = ({ objName, objType, title, id }: ExplorerMenuEntry): MenuEntry => ({ name: objName, type: objType, title, id })

/** Whether the way to an entry is free; where it isn't, the user is told why. */
async function mayOpen(entry: ExplorerMenuEntry): Promise<boolean> {
  const isRefused = session.connectionMode === 'AUTO' && session.offlineAccessFlag === '0' && needsNetwork(entry)
  if (isFrozen(entry)) await ZynAlert.showAlert(entry.freezeMessage || text.frozen)
  else if (isRefused) await ZynAlert.showAlert(objects.networkRequired)
  else return true
  return false
}

/** A screen that doesn't come is told. In a browser its code comes from the server, too. */
async function enterScreen(open: () => Promise<void>): Promise<void> {
  const tell = (error: string): void => void ZynAlert.showAlert(isOnline() ? text.entryException + error : objects.networkRequired)
  await logged('ZynExplorerPanel', 'openEntry', () => busy(frame.loading, open), tell)
}

/** A tap on an object. The next one counts when this one has led somewhere. */
export const openObject = shared(async (entry: ExplorerMenuEntry, menu: WallToWallPanel): Promise<void> => {
  const shown = shownPage(entry.id)
  if (shown && !isFrozen(entry)) return shown.enter()
  if (!(await mayOpen(entry))) return
  const before = currentPage()
  await enterScreen(() => openScreen('object', { object: toMenuEntry(entry) }, pageBelow(menu)))
  const page = currentPage()
  if (page && page !== before) noteOpened(page, entry.id)
})

/** Transactions and those without a type can be added to at once. */
export const canAdd = ({ objType }: ExplorerMenuEntry): boolean => canOpen('editor') && /^[TM]?$/i.test(objType)

/** A new record of the object, straight from the menu. */
export const addRecord = shared(async (entry: ExplorerMenuEntry, menu: WallToWallPanel): Promise<void> => {
  if (await mayOpen(entry)) await enterScreen(() => openScreen('editor', { object: toMenuEntry(entry), mode: 'A' }, pageBelow(menu)))
})
