import { isOnline } from '../../../bridges/phone/network.ts'
import { logged } from '../../../kit/log.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { shared } from '../../../kit/shared.ts'
import type { ExplorerMenuEntry } from '../../../wire/menus/explorer.ts'
import { currentPage, openPages, wayBack } from '../../core/frame/pages.ts'
import { SectionPanel } from '../../core/frame/SectionPanel.ts'
import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { canOpen, type MenuEntry, openScreen } from '../../core/screens.ts'
import { onTablet, session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { isOfflineObject } from '../../objects/details/offlineObjects.ts'
import { text as objects } from '../../objects/texts.ts'
import { ZynLinkContainer } from '../list/ZynLinkContainer.ts'
import { text } from '../texts.ts'

export const isFolder = ({ kind }: ExplorerMenuEntry): boolean => kind === 'A'
export const isFrozen = ({ freeze }: ExplorerMenuEntry): boolean => freeze.toLowerCase() === 'true'

/** There is no network now, and the object isn't made to do without. */
export const needsNetwork = (entry: ExplorerMenuEntry): boolean => !isOnline() && !isFolder(entry) && !isOfflineObject(entry.objName)

export const toMenuEntry = ({ objName, objType, title, id }: ExplorerMenuEntry): MenuEntry => ({ name: objName, type: objType, title, id })

/** The pages that entries have opened, with the ids of those. */
const opened = new WeakMap<WallToWallPanel, string>()
const openedBy = (page: WallToWallPanel): string | undefined =>
  wayBack(page)
    .map((one) => opened.get(one))
    .find(Boolean)

/** Beside the menu of a tablet the object of this entry is in sight: its page, or one that the user has opened from there. */
export const shownPage = ({ id }: ExplorerMenuEntry): WallToWallPanel | undefined =>
  onTablet() ? openPages().find((page) => openedBy(page) === id) : undefined

/** Whether the way to an entry is free; where it isn't, the user is told why. */
async function mayOpen(entry: ExplorerMenuEntry): Promise<boolean> {
  const isRefused = session.connectionMode === 'AUTO' && session.offlineAccessFlag === '0' && needsNetwork(entry)
  if (isFrozen(entry)) await ZynAlert.showAlert(entry.freezeMessage || text.frozen)
  else if (isRefused) await ZynAlert.showAlert(objects.networkRequired)
  else return true
  return false
}

/**
 * Where "Back" leads from a page that the menu opens. What stands beside the menu of a tablet may hold what the user has
 * entered, so he finds it again; only a list of records makes way.
 */
export function pageBelow(menu: WallToWallPanel): WallToWallPanel {
  const work = onTablet() ? openPages().find((page) => page !== menu) : undefined
  if (!work) return menu
  if (!(work instanceof ZynLinkContainer)) return work
  return !work.from || work.from instanceof SectionPanel ? menu : work.from
}

/** A screen that doesn't come is told. In a browser its code comes from the server, too. */
async function enterScreen(open: () => Promise<void>): Promise<void> {
  const tell = (error: string): void => void ZynAlert.showAlert(isOnline() ? text.entryException + error : objects.networkRequired)
  await logged('ZynExplorerPanel', 'openEntry', () => busy(frame.loading, open), tell)
}

/** A tap on an object. The next one counts when this one has led somewhere. */
export const openObject = shared(async (entry: ExplorerMenuEntry, menu: WallToWallPanel): Promise<void> => {
  const shown = shownPage(entry)
  if (shown && !isFrozen(entry)) return shown.enter()
  if (!(await mayOpen(entry))) return
  const before = currentPage()
  await enterScreen(() => openScreen('object', { object: toMenuEntry(entry) }, pageBelow(menu)))
  const page = currentPage()
  if (!page || page === before) return
  opened.set(page, entry.id)
  // The menu beside it marks what is in sight.
  menu.refresh()
  page.left.addEventListener('abort', () => menu.refresh(), { signal: menu.left })
})

/** Transactions and those without a type can be added to at once. */
export const canAdd = ({ objType }: ExplorerMenuEntry): boolean => canOpen('editor') && /^[TM]?$/i.test(objType)

/** A new record of the object, straight from the menu. */
export const addRecord = shared(async (entry: ExplorerMenuEntry, menu: WallToWallPanel): Promise<void> => {
  if (await mayOpen(entry)) await enterScreen(() => openScreen('editor', { object: toMenuEntry(entry), mode: 'A' }, pageBelow(menu)))
})
