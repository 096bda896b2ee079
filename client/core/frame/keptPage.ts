import { serverName } from '../serverName.ts'
import { session } from '../session.ts'
import { holdPage, openPages, wayBack } from './pages.ts'
import type { WallToWallPanel } from './WallToWallPanel.ts'

let kept: { user: string; server: string; pages: { page: WallToWallPanel; release: () => void }[] } | undefined

/** When the server has dropped the session, the open pages wait for the same user to sign in again. */
export function keepPages(): void {
  const { user, server } = session
  // A request of a kept page may learn late that the session is lost, when the login screen is open already: the login screen isn't kept.
  if (!user.userID || kept) return
  kept = { user: user.userID, server: server.hostUrl, pages: openPages().map((page) => ({ page, release: holdPage(page) })) }
}

export const keptPages = (): WallToWallPanel[] => kept?.pages.map(({ page }) => page) ?? []

/** The kept pages in the order to enter them, once, for the user who had them open. When another user signs in, they are left for good. */
export function takeKeptPages(): WallToWallPanel[] {
  const found = kept
  const pages = keptPages()
  kept = undefined
  for (const { release } of found?.pages ?? []) release()
  if (found?.user === session.user.userID && serverName(found.server) === serverName(session.server.hostUrl)) return pages
  for (const page of pages.flatMap(wayBack)) page.leave()
  return []
}
