import { finishTransaction } from '../../../wire/records/finishTransaction.ts'
import { ask } from '../../core/requests/ask.ts'
import { currentOwner } from '../queue/owner.ts'
import { isHere, isOf } from '../queue/queue.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'
import type { Sent } from './judge.ts'

/**
 * Sends a stored transaction, as it stands. `busy`: what covers the page meanwhile, as `ask` has it. The request is unattended: a forgotten
 * page that has lost its session must not keep other pages from sending.
 */
export type Replay = (entry: StoredTransaction, busy: string | false) => Promise<Sent>

/** Asked right before a transaction leaves: while it was prepared its user may have gone, and it would be booked for whoever is there now, or for another site. */
export function isStillHere(entry: StoredTransaction): boolean {
  const owner = currentOwner()
  return isOf(entry, owner) && isHere(entry, owner)
}

const sendTransaction: Replay = ({ finish, position }, busy) =>
  ask(finishTransaction, finish, { online: true, busy, unattended: true, position })

/** By the type of the object. Wizards and surveys bring their own (`start/replays.ts`). */
const replays = new Map<string, Replay>()

export const addReplay = (objectType: string, replay: Replay): void => void replays.set(objectType.toUpperCase(), replay)
export const replayOf = (objectType: string): Replay | undefined => replays.get(objectType.toUpperCase())

// Entries of before have the type that the menus give the object: for some that of its calendar, map or component, or none.
for (const type of ['T', 'M', 'C', 'A', 'N', 'G', '']) addReplay(type, sendTransaction)
