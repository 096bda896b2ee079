import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'
import { tell } from '../../core/news.ts'
import { session } from '../../core/session.ts'

/** Whether stored transactions are being sent: nobody changes them meanwhile, and icons of page scripts turn. */
export function setAutoSyncStarted(started: boolean): void {
  session.autoSyncStarted = started
  keyValueStore.set('isAutoSyncStarted', String(started))
  tell('sending changed', {})
}
