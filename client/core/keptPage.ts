import { session } from './session.ts'
import type { WallToWallPanel } from './WallToWallPanel.ts'

let kept: { user: string; server: string; page: WallToWallPanel } | undefined

/** When the server has dropped the session, the page that was open waits for the same user to sign in again. */
export const keepPage = (page: WallToWallPanel): void => {
  if (session.user.userID) kept = { user: session.user.userID, server: session.server.hostUrl, page }
}

/** Once, and for nobody else: another user's sign-in leaves it for good. */
export function takeKeptPage(): WallToWallPanel | undefined {
  const found = kept
  kept = undefined
  if (found?.user === session.user.userID && found.server === session.server.hostUrl) return found.page
  found?.page.leave()
  return undefined
}
