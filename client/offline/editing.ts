import { keyValueStore } from '../../kit/keyValueStore.ts'
import { attachmentsKey } from './attachments.ts'
import { offlineStore } from './offlineStore.ts'

const open = new Set<string>()

/** Stored transactions that stand open in an editor. A run leaves them out: what it sent would not be what the user finishes. */
export const isBeingEdited = (id: string): boolean => open.has(id)

/** The fields find its files where those of a new transaction are noted. What waits to be sent keeps its own until it is finished anew. */
export function beginEditing(id: string, until: AbortSignal): void {
  open.add(id)
  keyValueStore.set(attachmentsKey(id), offlineStore.find(id)?.attachments.join(', ') ?? '')
  const end = (): void => {
    open.delete(id)
    keyValueStore.remove(attachmentsKey(id))
  }
  until.addEventListener('abort', end, { once: true })
}
