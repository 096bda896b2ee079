import { logged } from '../../kit/log.ts'
import { tell } from '../core/news.ts'
import { session } from '../core/session.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { ContentCache } from '../device/caches/ContentCache.ts'
import { isDailyReport } from './isDailyReport.ts'
import { offlineStore } from './offlineStore.ts'
import { canChange, remove } from './queue.ts'
import { text } from './texts.ts'

/** Whether it may be changed or deleted now; where not, the user is told why. */
export async function mayChange(id: string): Promise<boolean> {
  const entry = offlineStore.find(id)
  if (entry && !session.autoSyncStarted && canChange(entry)) return true
  if (entry) await ZynAlert.showAlert(session.autoSyncStarted ? text.noChangeInRun : text.sendFirst)
  return false
}

async function deleteAsked(id: string): Promise<boolean> {
  if (!(await mayChange(id))) return false
  if (!(await ZynAlert.confirm(text.deleteQuestion, text.delete, text.keep))) return false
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
