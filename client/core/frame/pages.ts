import { ofUser } from '../../../kit/ofUser.ts'
import { turnPopups } from '../../../kit/popups/overPages.ts'
import { restButtons } from '../../../kit/restButtons.ts'
import { onTablet, session } from '../session.ts'
import type { WallToWallPanel } from './WallToWallPanel.ts'
import { ZynParentSplitPanel } from './ZynParentSplitPanel.ts'

let split: ZynParentSplitPanel | undefined
function panels(): ZynParentSplitPanel {
  split ??= new ZynParentSplitPanel()
  return split
}

/** Menus and the work that they lead to stand side by side on a tablet; on a phone one takes the place of the other. */
export const menuContainer = (): HTMLElement => (onTablet() ? panels().left : document.body)
export const workContainer = (): HTMLElement => (onTablet() ? panels().right : document.body)
/** A further page beside the work; on a phone over it. */
export const besideContainer = (): HTMLElement => (onTablet() ? panels().beside : document.body)
const areBeside = (one: Element, other: Element): boolean => one !== other && one.parentElement === other.parentElement

/** Which page stands in which container, the one that was entered last at the end. */
const shown = new Map<HTMLElement, WallToWallPanel>()

/** Pages that something else has replaced and that will be shown again. */
const holds = new Set<{ page: WallToWallPanel }>()
const isHeld = (page: WallToWallPanel): boolean => [...holds].some((hold) => hold.page === page)

export const openPages = (): WallToWallPanel[] => [...shown.values()].filter((page) => !page.left.aborted)
/** The page that was entered last. */
export const currentPage = (): WallToWallPanel | undefined => openPages().at(-1)

/** Keeps a page, and those it leads back to, when another takes its place, until the returned function is called. */
export function holdPage(page: WallToWallPanel): () => void {
  const hold = { page }
  holds.add(hold)
  return () => holds.delete(hold)
}

const sections = ofUser(
  () => new Map<string, { page: WallToWallPanel; release: () => void }>(),
  (all) => {
    for (const { page, release } of all.values()) {
      release()
      // A page that is still open goes when the login screen takes its place.
      for (const one of wayBack(page)) if (!one.element.isConnected) one.leave()
    }
  },
)

/**
 * The one page of a section ("M_Dashboard"): made on the first visit, found as it was on every later one, until the user signs
 * out. Each application has its own, and so has each site.
 */
export function sectionPage<Page extends WallToWallPanel>(key: string, make: () => Page): Page {
  const { conApplNm, siteCode } = session.application
  const name = [key, conApplNm, siteCode].join(' ')
  const known = sections().get(name)
  if (known && !known.page.left.aborted) return known.page as Page
  known?.release()
  const page = make()
  sections().set(name, { page, release: holdPage(page) })
  return page
}

/** Shows a page in a container. The page that stood there stays as it was while another leads back to it; else it is left. */
export function placePage(page: WallToWallPanel, container: HTMLElement): void {
  const replaced = [...shown.keys()].filter((place) => !areBeside(place, container)).flatMap(clear)
  shown.set(container, page)
  container.append(page.element)
  restButtons(page.element)
  bringForward(page)
  leaveUnreachable(replaced)
}

/** Closes a page and puts none in its place: on a tablet, where the menu stays. */
export function closePage(page: WallToWallPanel): void {
  leaveUnreachable([...shown.keys()].filter((place) => shown.get(place) === page).flatMap(clear))
  const now = currentPage()
  if (now) turnPopups(now, pagesInSight(now))
  refreshMenu()
}

/** The menu of a tablet stands beside the work, or in its place. */
function pagesInSight(page: WallToWallPanel): WallToWallPanel[] {
  const isMenu = ({ element }: WallToWallPanel): boolean => element.parentElement === split?.left
  return openPages().filter((one) => isMenuBeside() || isMenu(one) === isMenu(page))
}

export const isMenuBeside = (): boolean => split?.isMenuBeside ?? false

/** The menu of a tablet marks what stands beside it. */
export const refreshMenu = (): void => void (split && shown.get(split.left)?.refresh())

/** Lets the user see a page: on a tablet the menu may be hidden, or hide the work. */
export function bringForward(page: WallToWallPanel): void {
  const panel = page.element.parentElement
  if (split && panel?.parentElement === split.element) {
    split.bringForward(panel)
    if (panel === split.right) refreshMenu()
  } else split?.close()
  turnPopups(page, pagesInSight(page))
}

function clear(container: HTMLElement): WallToWallPanel[] {
  const page = shown.get(container)
  shown.delete(container)
  if (!page || page.left.aborted) return []
  page.cover()
  return [page]
}

function leaveUnreachable(covered: WallToWallPanel[]): void {
  const stay = new Set(openPages().flatMap(wayBack))
  for (const before of covered) {
    for (const page of wayBack(before)) {
      if (stay.has(page) || isHeld(page)) break
      page.leave()
    }
  }
}

/** The page itself, the one it was opened from, and so on. */
export function wayBack(from: WallToWallPanel): WallToWallPanel[] {
  const pages = [from]
  for (let page = from.from; page; page = page.from) pages.push(page)
  return pages
}
