import { currentPage } from '../../../core/frame/pages.ts'
import { ZynAlert } from '../../../core/frame/ZynAlert.ts'
import { navigateToEditor } from '../../../offline/navigateToEditor.ts'
import { offlineStore } from '../../../offline/offlineStore.ts'
import { performOfflineDelete } from '../../../offline/performOfflineDelete.ts'
import { idOf } from '../../../offline/queue.ts'
import type { StoredTransaction } from '../../../offline/StoredTransaction.ts'
import { text } from '../../texts.ts'
import type { Finished } from './Finished.ts'

/** A run may have sent it while its summary stood there. */
async function findKept({ editor, editorId }: Finished): Promise<StoredTransaction | undefined> {
  const kept = offlineStore.find(idOf(editor.entry.object.name, editorId))
  if (!kept || kept.state.kind === 'booked') await ZynAlert.showAlert(text.sentMeanwhile)
  return kept?.state.kind === 'booked' ? undefined : kept
}

/** Opens what waits on this phone once more. */
export async function openKept(finished: Finished): Promise<void> {
  const kept = await findKept(finished)
  if (!kept) return
  finished.editor.leave()
  await navigateToEditor(kept, currentPage())
}

/** Deletes it before the server hears of it. */
export async function deleteKept(finished: Finished): Promise<void> {
  const kept = await findKept(finished)
  if (kept && (await performOfflineDelete(kept.id))) finished.editor.leave()
}
