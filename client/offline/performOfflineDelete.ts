import { logged } from '../../kit/log.ts'
import { ZynAlert } from '../core/frame/ZynAlert.ts'
import { tell } from '../core/news.ts'
import { session } from '../core/session.ts'
import { ContentCache } from '../device/caches/ContentCache.ts'
import { isBeingEdited } from './editing.ts'
import { isDailyReport } from './isDailyReport.ts'
import { offlineStore } from './offlineStore.ts'
import { canChange, remove } from './queue.ts'
import type { StoredTransaction } from './StoredTransaction.ts'
import { text } from './texts.ts'

function whyNot(entry: StoredTransaction): string | undefined {
  if (isBeingEdited(entry.id)) return text.isOpen
  if (session.autoSyncStarted) return text.noChangeInRun
  return canChange(entry) ? undefined : text.sendFirst
}

/** Whether it may be changed or deleted now; where not, the user is told why. */
export async function mayChange(id: string): Promise<boolean> {
  const entry = offlineStore.find(id)
  if (!entry) return false
  const problem = whyNot(entry)
  if (problem) await ZynAlert.showAlert(problem)
  return !problem
}

async function deleteAsked(id: string): Promise<boolean> {
  if (!(await mayChange(id))) return false
  if (!(await ZynAlert.confirmLoss(text.deleteQuestion, text.delete, text.keep))) return false
  // A run may have begun while the question stood there.
  const entry = (await mayChange(id)) && offlineStore.find(id)
  if (!entry) return false
  if (!(await offlineStore.change((queue) => remove(queue, id)))) {
    await ZynAlert.showAlert(text.notDeleted)
    return false
  }
  if (isDailyReport(entry.finish.object)) tell('daily report stored', { letter: 'D', details: entry.finish.details })
  await logged('ContentCache', 'remove', () => ContentCache.remove(entry.attachments))
  return true
}

/** Deletes a stored transaction and its files, once the user has said so. True when it has gone. */
export const performOfflineDelete = async (id: string): Promise<boolean> =>
  (await logged('ZynSync', 'performOfflineDelete', () => deleteAsked(id), ZynAlert.showAlert)) ?? false
