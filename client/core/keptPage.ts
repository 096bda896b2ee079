import { holdPage, wayBack } from './pages.ts'
import { session } from './session.ts'
import type { WallToWallPanel } from './WallToWallPanel.ts'

let kept: { user: string; server: string; page: WallToWallPanel; release: () => void } | undefined

/** When the server has dropped the session, the page that was open waits for the same user to sign in again. */
export function keepPage(page: WallToWallPanel): void {
  const { user, server } = session
  // A request of that page may learn of it late, when the login screen is open already.
  if (user.userID && !kept) kept = { user: user.userID, server: server.hostUrl, page, release: holdPage(page) }
}

/** Once, and for nobody else: another user's sign-in leaves it for good. */
export function takeKeptPage(): WallToWallPanel | undefined {
  const found = kept
  kept = undefined
  found?.release()
  if (found?.user === session.user.userID && found.server === session.server.hostUrl) return found.page
  for (const page of found ? wayBack(found.page) : []) page.leave()
  return undefined
}
