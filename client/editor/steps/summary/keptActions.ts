import { currentPage } from '../../../core/frame/pages.ts'
import { performOfflineDelete } from '../../../offline/list/performOfflineDelete.ts'
import { tellGone } from '../../../offline/opened/mayChange.ts'
import { navigateToEditor } from '../../../offline/opened/navigateToEditor.ts'
import { offlineStore } from '../../../offline/queue/offlineStore.ts'
import { idOf } from '../../../offline/queue/queue.ts'
import type { Finished } from './Finished.ts'

export const idOfKept = ({ editor, editorId }: Finished): string => idOf(editor.entry.object.name, editorId)

/** Opens what waits on this phone once more, unless a run has sent it while its summary stood there. */
export async function openKept(finished: Finished): Promise<void> {
  const kept = offlineStore.find(idOfKept(finished))
  if (!kept || kept.state.kind === 'booked') return void tellGone(idOfKept(finished))
  finished.editor.leave()
  await navigateToEditor(kept, currentPage())
}

/** Deletes it before the server hears of it. */
export async function deleteKept(finished: Finished): Promise<void> {
  if (await performOfflineDelete(idOfKept(finished))) finished.editor.leave()
}
