import { ofUser } from '../../../kit/ofUser.ts'
import { offlineStore } from '../queue/offlineStore.ts'
import { currentOwner } from '../queue/owner.ts'
import { listed } from '../queue/queue.ts'
import { MZynOffline } from './MZynOffline.ts'

interface State {
  object: string
  since: number
  record: MZynOffline
}

/** The editors that work without a network, the innermost last. */
const states = ofUser<State[]>(() => [])

export const OfflineKeyHelper = {
  current: (): State | undefined => states().at(-1),
  /** The state of an editor, from its opening until it is left. */
  push(object: string, until: AbortSignal): State {
    const state = { object, since: Date.now(), record: new MZynOffline(object) }
    states().push(state)
    until.addEventListener('abort', () => OfflineKeyHelper.pop(state), { once: true })
    return state
  },
  pop(state: State): void {
    const all = states()
    if (all.includes(state)) all.splice(all.indexOf(state), 1)
  },
  /** The offline steps of the innermost editor of an object. An editor that isn't known here begins with none. */
  recordOf: (object: string): MZynOffline => states().findLast((state) => state.object === object)?.record ?? new MZynOffline(object),
  /** Whether something waits on this phone that the signed-in user has still to send. */
  isSyncRequired: (): boolean => listed(offlineStore.queue, currentOwner()).length > 0,
}
