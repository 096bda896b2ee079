import { hasEntryOver } from '../../../kit/popups/overPages.ts'
import { onTablet } from '../session.ts'
import { openPages, refreshMenu, wayBack, workContainer } from './pages.ts'
import type { WallToWallPanel } from './WallToWallPanel.ts'

/** The pages that entries of a menu have opened, with the ids of those. */
const opened = new WeakMap<WallToWallPanel, string>()
const openedBy = (page: WallToWallPanel): string | undefined =>
  wayBack(page)
    .map((one) => opened.get(one))
    .find(Boolean)

/** The menu marks its entry while the page, or one that was opened from there, is in sight. */
export function noteOpened(page: WallToWallPanel, entry: string): void {
  opened.set(page, entry)
  refreshMenu()
}

/** Beside the menu of a tablet what the entry leads to is in sight: its page, or one that the user has opened from there. */
export const shownPage = (entry: string): WallToWallPanel | undefined =>
  onTablet() ? openPages().find((page) => openedBy(page) === entry) : undefined

/** What stands beside the menu of a tablet may hold what the user has entered, so he finds it again; only a list of records makes way, unless a form over it does. */
export function workBelow(): WallToWallPanel | undefined {
  const work = onTablet() ? openPages().find(({ element }) => element.parentElement === workContainer()) : undefined
  const below = work?.makesWay && !hasEntryOver(work) ? work.from : work
  return below?.isMenu ? undefined : below
}

/** Where "Back" leads from a page that the menu opens. */
export const pageBelow = (menu: WallToWallPanel): WallToWallPanel => workBelow() ?? menu
