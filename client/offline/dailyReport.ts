import { currentPage } from '../core/pages.ts'
import type { RecordStep } from '../core/records.ts'
import { openScreen } from '../core/screens.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { isBeingEdited } from './editing.ts'
import type { MZynOffline } from './MZynOffline.ts'
import { offlineStore } from './offlineStore.ts'
import { currentOwner } from './owner.ts'
import { canChange, findByKey, idOf } from './queue.ts'
import { eventDateOf } from './rawLists.ts'
import type { StoredTransaction } from './StoredTransaction.ts'
import { text } from './texts.ts'

/** Today's dashboard counts its calls, also those that the server doesn't know yet. */
export const isDailyReport = (object: string): boolean => object === 'strg_meet_dcr_realtime_wiz'

/** What the user has stored already for the day that stands in the first form. One day has one report. */
export function checkOfflineIdExist({ object, form, detail = '', editorId = '' }: RecordStep): StoredTransaction | undefined {
  const date = form === 1 ? eventDateOf(detail) : ''
  const found = date ? findByKey(offlineStore.queue, currentOwner(), object, date) : undefined
  return found?.id === idOf(object, editorId) ? undefined : found
}

/** Offers the one that is stored, in an editor of its own: nothing of the form that is left gets into it. */
export async function onOfflineIdChecked(found: StoredTransaction, record: MZynOffline): Promise<void> {
  if (isBeingEdited(found.id)) return ZynAlert.showAlert(text.beingEdited)
  if (!canChange(found)) return ZynAlert.showAlert(text.beingSent)
  const before = currentPage()
  if (!(await ZynAlert.confirm(text.reportExists, text.edit))) return
  const { id, finish, objectType: type, title } = found
  // Who has been further than this form would lose what he entered there: his page stays behind the other.
  const from = record.rows.size ? before : before?.from
  const what = { object: { name: finish.object, type, title, id: '' }, mode: finish.mode, keys: finish.keys, stored: id }
  await openScreen('editor', what, from)
}
