import { isOnline } from '../../../bridges/phone/network.ts'
import type { Booked } from '../../../wire/records/finishTransaction.ts'
import { findNetworkProblem } from '../../core/requests/gates.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import type { Refused } from '../queue/StoredTransaction.ts'
import { autoSync } from './autoSync.ts'
import { getOfflineTransCnt, ZynSync } from './ZynSync.ts'

/**
 * Sends what its user has just left on the phone, where the network allows it and nothing else is to be sent: then he hears what the server
 * says while it still stands before him. It mustn't stand open any more, for such transactions are left out. Nothing: it waits.
 */
export async function sendAtOnce(id: string): Promise<({ kind: 'booked' } & Booked) | Refused | undefined> {
  const isAlone = getOfflineTransCnt() === 1
  const canSend = isAlone && isOnline() && !(await findNetworkProblem())
  const end = canSend ? await ZynSync.sync({ except: (one) => one.id !== id, filesLater: true }) : undefined
  const state = offlineStore.find(id)?.state
  if (state?.kind === 'refused') return state
  const booked = end?.kind === 'done' ? end.booked : undefined
  // Its photos follow by themselves. The phone may have had a network all the time, only a poor one: then nothing else would begin a run.
  if (state || !booked) void autoSync()
  return booked && { kind: 'booked', ...booked }
}
