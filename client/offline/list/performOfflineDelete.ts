import { logged } from '../../../kit/log.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { tell } from '../../core/news.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import { isDailyReport } from '../entry/isDailyReport.ts'
import { mayChange } from '../opened/mayChange.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { canChange, type Queue, remove } from '../queue/queue.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'
import { text } from '../texts.ts'
import { entryText } from './entryText.ts'

async function deleteAsked(id: string): Promise<boolean> {
  if (!(await mayChange(id, 'delete'))) return false
  const asked = offlineStore.find(id)!
  const isSent = !canChange(asked)
  const question = [text.deleteQuestion, entryText(asked), ...(isSent ? [text.mayBeBooked] : [])]
  if (!(await ZynAlert.confirmLoss(question.join('\n'), text.delete, text.keep))) return false
  // A run may have begun while the question stood there.
  if (!(await mayChange(id, 'delete'))) return false
  let entry: StoredTransaction | undefined
  const step = (queue: Queue): Queue => {
    // Another page may have sent the transaction without a word to this one.
    entry = queue.find((one) => one.id === id && (canChange(one) || (isSent && one.state.kind === 'sent')))
    return entry ? remove(queue, id) : queue
  }
  if (!(await offlineStore.change(step))) {
    await ZynAlert.showAlert(text.notDeleted)
    return false
  }
  // Another page has sent it meanwhile: its user is told that it is booked, or asked once more, for the server may have it now.
  if (!entry) return deleteAsked(id)
  if (isSent) tell('records changed', { object: entry.finish.object, keys: '' })
  if (isDailyReport(entry.finish.object)) tell('daily report stored', { letter: 'D', details: entry.finish.details })
  await logged('ContentCache', 'remove', () => ContentCache.remove(entry!.attachments))
  return true
}

/** Deletes a stored transaction and its files, once the user has said so. True when it has gone. */
export const performOfflineDelete = async (id: string): Promise<boolean> =>
  (await logged('ZynSync', 'performOfflineDelete', () => deleteAsked(id), ZynAlert.showAlert)) ?? false
