import type { Editor } from '../Editor.ts'

/**
 * Whether this user may enter something into the open record: who may add records fills in a new one with all its lines, though he may
 * change no other. What waits on this phone its user can still correct, whatever has become of his rights.
 */
export function mayEnter({ details, isOffline, mode, ways }: Editor): boolean {
  if (mode === 'V') return false
  return isOffline || ways.isForAll === true || (mode === 'A' ? details.canAdd : details.canEdit)
}
