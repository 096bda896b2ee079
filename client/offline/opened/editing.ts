import { tell } from '../../core/news.ts'
import { forgetNote, noteStoredFiles } from '../files/entryFiles.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { isOpenElsewhere, lookElsewhere, marks } from './marks.ts'

/** The stored transactions that stand open here, one id for each editor: a hasty finger opens two, and the first is left when the second has come. */
const open: string[] = []

/** Whether a stored transaction stands open in an editor of this page. */
export const isBeingEdited = (id: string): boolean => open.includes(id)

/**
 * Whether a stored transaction stands open in any page of the device. A run leaves such transactions out: what it sent would not be what
 * the user finishes.
 */
export const isOpen = (id: string): boolean => isBeingEdited(id) || isOpenElsewhere(id)

/** An editor has taken a stored transaction, until it is left. */
export function beginEditing(id: string, until: AbortSignal): void {
  if (!isBeingEdited(id)) noteStoredFiles(id)
  open.push(id)
  void marks.set(id)
  tell('offline list changed', {})
  const end = (): void => {
    open.splice(open.indexOf(id), 1)
    if (!isBeingEdited(id)) forgetNote(id)
    giveBack(id)
    tell('offline list changed', {})
  }
  if (until.aborted) end()
  else until.addEventListener('abort', end, { once: true })
}

/**
 * Marks a stored transaction before an editor takes it. False: it stands open in another page. A run that begins now sees the mark;
 * one that was quicker has noted in the queue that the transaction is on its way, so the queue is read anew.
 */
export async function claim(id: string): Promise<boolean> {
  await marks.set(id)
  await lookElsewhere()
  if (isOpenElsewhere(id)) giveBack(id)
  else await offlineStore.refresh()
  return !isOpenElsewhere(id)
}

/** Takes the mark off a claimed transaction that no editor has taken, or that the last one has left. */
export function giveBack(id: string): void {
  if (!isBeingEdited(id)) marks.remove(id)
}
