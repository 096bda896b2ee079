import type { Screens } from '../core/screens.ts'
import type { WallToWallPanel } from '../core/WallToWallPanel.ts'

/** Which page serves an object: its type decides. Nothing: this client has none, and the user knows. */
export const open: (from: WallToWallPanel | undefined, what: Screens['object']) => Promise<WallToWallPanel | undefined> = () => {
  throw new Error('MZynEditor is not there yet')
}
