import { keyValueStore } from '../../kit/keyValueStore.ts'
import { attachmentsKey } from './attachments.ts'
import { offlineStore } from './offlineStore.ts'

/** One for each editor: a hasty finger opens two, and the first is left when the second has come. */
const open: string[] = []

/** Stored transactions that stand open in an editor. A run leaves them out: what it sent would not be what the user finishes. */
export const isBeingEdited = (id: string): boolean => open.includes(id)

/** The fields find its files where those of a new transaction are noted. What waits to be sent keeps its own until it is finished anew. */
export function beginEditing(id: string, until: AbortSignal): void {
  if (!isBeingEdited(id)) keyValueStore.set(attachmentsKey(id), offlineStore.find(id)?.attachments.join(', ') ?? '')
  open.push(id)
  const end = (): void => {
    open.splice(open.indexOf(id), 1)
    if (!isBeingEdited(id)) keyValueStore.remove(attachmentsKey(id))
  }
  until.addEventListener('abort', end, { once: true })
}
