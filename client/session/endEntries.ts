import { keptPages } from '../core/frame/keptPage.ts'
import { openPages, wayBack } from '../core/frame/pages.ts'
import type { WallToWallPanel } from '../core/frame/WallToWallPanel.ts'
import { ZynAlert } from '../core/frame/ZynAlert.ts'

/** Pages on which something has been entered, also those that wait for their user to sign in again. */
const openEntries = (): WallToWallPanel[] => [...openPages(), ...keptPages()].flatMap(wayBack).filter((page) => page.hasEntry)

/** Before the user leaves his pages: what he has entered there is dropped only with his consent. False when he keeps it. */
export const mayEndEntries = async (): Promise<boolean> => !openEntries().length || ZynAlert.mayDrop()

/** Drops what the user has entered, once he has consented. False when a page can't be left. */
export async function endEntries(): Promise<boolean> {
  for (const page of openEntries()) if (!(await page.abort())) return false
  return true
}
