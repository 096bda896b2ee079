import type { WallToWallPanel } from './WallToWallPanel.ts'

/** Which page stands in which container: one in the window, or two side by side on a tablet. */
const shown = new WeakMap<Element, WallToWallPanel>()
let current: WallToWallPanel | undefined

/** Pages that something else has replaced and that will be shown again. */
const waiting = new Set<WallToWallPanel>()

/** The page that was entered last. */
export const currentPage = (): WallToWallPanel | undefined => (current?.left.aborted ? undefined : current)

/** Keeps a page, and those it leads back to, when another takes its place. What it gives back ends that. */
export function holdPage(page: WallToWallPanel): () => void {
  waiting.add(page)
  return () => waiting.delete(page)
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
    if (stay.has(gone) || waiting.has(gone)) break
    gone.leave()
  }
}

/** The page itself, the one it was opened from, and so on. */
export function wayBack(from: WallToWallPanel): WallToWallPanel[] {
  const pages = [from]
  for (let page = from.from; page; page = page.from) pages.push(page)
  return pages
}
