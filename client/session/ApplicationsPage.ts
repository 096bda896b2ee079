import type { WallToWallPanel } from '../core/WallToWallPanel.ts'

/** After an accepted login: the applications of the user, his site, then the first page. */
export async function launchAllApps(_from: WallToWallPanel): Promise<void> {
  throw new Error('The applications are not there yet')
}
