import { logged } from '../../../kit/log.ts'
import { type Booked, nameRecord } from '../../../wire/records/finishTransaction.ts'
import { tell } from '../../core/news.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { removeTakenOut } from '../files/entryFiles.ts'
import { isOpen } from '../opened/editing.ts'
import { lookElsewhere } from '../opened/marks.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { currentOwner } from '../queue/owner.ts'
import { accept, hearInstead, isOf, refuse, release, send } from '../queue/queue.ts'
import type { StoredTransaction } from '../queue/StoredTransaction.ts'
import { type FinishWatch, watchFinish } from './FinishWatch.ts'
import { judge, type Verdict } from './judge.ts'
import { isStillHere, type Replay } from './replays.ts'

/** A user may have signed out while his transaction was on its way: whoever is there now neither sees nor keeps anything of it. */
const isOfPresentUser = (entry: StoredTransaction): boolean => isOf(entry, currentOwner())

/** Lists of records show what the server has made of the transaction. The phone's own rows lack what only the server knows. */
async function tellFinished(entry: StoredTransaction, booked: Booked, watch: FinishWatch): Promise<void> {
  const summary = await watch.summaryOf(booked, () => '')
  if (isOfPresentUser(entry)) tell('transaction finished', { object: entry.finish.object, key: booked.key, summary, stored: entry.id })
}

/** Sends a stored transaction, and takes in what has become of it. */
export async function sendStored({ id, state }: StoredTransaction, replay: Replay, busy: string | false): Promise<Verdict> {
  const isNoted = await offlineStore.change((queue) => send(queue, id))
  const entry = offlineStore.find(id)
  // Nobody tells when there is room again.
  if (!isNoted || !entry) return { kind: 'not sent', isSilent: !isNoted }
  const watch = watchFinish()
  // While the sending was being noted, another page may have opened the transaction: then it stays with its user.
  await lookElsewhere()
  const judged: Verdict = isOpen(id) || !isStillHere(entry) ? { kind: 'not sent' } : judge(await replay(entry, busy), state.kind === 'sent')
  const verdict = judged.kind === 'booked' ? nameRecord(judged, entry.finish) : judged
  if (verdict.kind === 'booked') void tellFinished(entry, verdict, watch)
  else watch.end()
  switch (verdict.kind) {
    case 'booked':
      // Where the phone can't note the booking, the transaction is sent once more: the server knows it by its editor id, and books it only
      // once.
      if (!(await offlineStore.change((queue) => accept(queue, id, verdict.key), [id, verdict.key]))) return { kind: 'unknown' }
      if (!isOfPresentUser(entry)) break
      void logged('photo', 'removeTakenOut', () => removeTakenOut(id, entry.finish.details))
      await ZynStorage.setItem('LAST_TRANS_XML', entry.finish.details)
      await ZynStorage.setItem('LAST_SENT_AT', String(Date.now()))
      break
    case 'refused':
      await offlineStore.change((queue) =>
        refuse(queue, id, { message: verdict.message, warning: verdict.warning, errors: verdict.errors }),
      )
      break
    case 'unknown':
      await offlineStore.change((queue) => hearInstead(queue, id, verdict.says))
      break
    case 'not sent':
      // A transaction that was sent before, without an answer, may have been booked then: its user still can't change it.
      if (state.kind !== 'sent') await offlineStore.change((queue) => release(queue, id))
  }
  return verdict
}
