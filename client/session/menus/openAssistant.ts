import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { Screens } from '../../core/screens.ts'
import { showAssistant } from './userComponents.ts'

/** It stands over the page, and gives way when another one opens. */
export function open(from: WallToWallPanel | undefined, about: Screens['assistant']): undefined {
  showAssistant(from?.left ?? new AbortController().signal, about)
}
