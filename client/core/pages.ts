import { ofUser } from './ofUser.ts'
import type { WallToWallPanel } from './WallToWallPanel.ts'

/** Which page stands in which container: one in the window, or two side by side on a tablet. */
const shown = new WeakMap<Element, WallToWallPanel>()
let current: WallToWallPanel | undefined

/** Pages that something else has replaced and that will be shown again. */
const holds = new Set<{ page: WallToWallPanel }>()
const isHeld = (page: WallToWallPanel): boolean => [...holds].some((hold) => hold.page === page)

/** The page that was entered last. */
export const currentPage = (): WallToWallPanel | undefined => (current?.left.aborted ? undefined : current)

/** Keeps a page, and those it leads back to, when another takes its place. What it gives back ends that. */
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
      // The open one goes when the login screen comes.
      for (const one of wayBack(page)) if (!one.element.isConnected) one.leave()
    }
  },
)

/** The one page of a section ("M_Dashboard"): made on the first visit, found as it was on every later one, until the user signs out. */
export function sectionPage<Page extends WallToWallPanel>(key: string, make: () => Page): Page {
  const known = sections().get(key)?.page
  if (known) return known as Page
  const page = make()
  sections().set(key, { page, release: holdPage(page) })
  return page
}

/** Puts a page in place of the one in that container. That one stays as it was while there is a way back to it; else it is left. */
export function placePage(page: WallToWallPanel, container: HTMLElement): void {
  const before = shown.get(container)
  if (before && !before.left.aborted) before.cover()
  shown.set(container, page)
  current = page
  container.append(page.element)
  const stay = new Set(wayBack(page))
  for (const gone of before ? wayBack(before) : []) {
    if (stay.has(gone) || isHeld(gone) || gone.element.isConnected) break
    gone.leave()
  }
}

/** The page itself, the one it was opened from, and so on. */
export function wayBack(from: WallToWallPanel): WallToWallPanel[] {
  const pages = [from]
  for (let page = from.from; page; page = page.from) pages.push(page)
  return pages
}
