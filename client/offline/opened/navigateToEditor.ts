import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import { openScreen } from '../../core/screens.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'

/** Opens a stored transaction, to be looked at or corrected. Finishing it puts it back in its place. */
export async function navigateToEditor({ id, finish, objectType, title }: StoredTransaction, from?: WallToWallPanel): Promise<void> {
  const object = { name: finish.object, type: objectType, title, id: '' }
  if (objectType.toUpperCase() === 'S') return openScreen('surveys', { object, stored: id }, from)
  await openScreen('editor', { object, mode: finish.mode, keys: finish.keys, stored: id }, from)
}
