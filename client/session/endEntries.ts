import { keptPages } from '../core/frame/keptPage.ts'
import { openPages, wayBack } from '../core/frame/pages.ts'
import type { WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { ZynAlert } from '../core/frame/ZynAlert.ts'
import { text as frame } from '../core/texts.ts'

/** Also those that wait for their user to sign in again. */
const openEntries = (): WallToWallPanel[] => [...openPages(), ...keptPages()].flatMap(wayBack).filter((page) => page.hasEntry)

/** Before the user leaves his pages: what he is entering goes only with his consent. False when he would rather go on with it. */
export const mayEndEntries = async (): Promise<boolean> =>
  !openEntries().length || ZynAlert.confirmLoss(frame.abortQuestion, frame.dropChanges, frame.keepEditing)

/** Once he is sure to leave: a server that keeps him where he is must not cost him what he has entered. False when a page must stay. */
export async function endEntries(): Promise<boolean> {
  for (const page of openEntries()) if (!(await page.abort())) return false
  return true
}
