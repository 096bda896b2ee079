import { currentPage } from '../../core/frame/pages.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { RecordStep } from '../../core/requests/records.ts'
import { isBeingEdited } from '../opened/editing.ts'
import { mayChange } from '../opened/mayChange.ts'
import { navigateToEditor } from '../opened/navigateToEditor.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { currentOwner } from '../queue/owner.ts'
import { findByKey, idOf } from '../queue/queue.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'
import { text } from '../texts.ts'
import { eventDateOf } from './eventDateOf.ts'
import type { MZynOffline } from './MZynOffline.ts'

/** What the user has stored already for the day that stands in the first form. One day has one report. */
export function checkOfflineIdExist({ object, form, detail = '', editorId = '' }: RecordStep): StoredTransaction | undefined {
  const date = form === 1 ? eventDateOf(object, detail) : ''
  const found = date ? findByKey(offlineStore.queue, currentOwner(), object, date) : undefined
  return found?.id === idOf(object, editorId) ? undefined : found
}

/** Offers the stored report in an editor of its own: nothing of the form that the user leaves gets into it. */
export async function onOfflineIdChecked(found: StoredTransaction, record: MZynOffline): Promise<void> {
  if (isBeingEdited(found.id)) return ZynAlert.showAlert(text.beingEdited)
  if (!(await mayChange(found.id))) return
  const before = currentPage()
  if (!(await ZynAlert.confirm(text.reportExists, text.edit))) return
  // A user who has filled in further forms would lose them: his page stays open behind the stored report.
  await navigateToEditor(found, record.rows.size ? before : before?.from)
}
