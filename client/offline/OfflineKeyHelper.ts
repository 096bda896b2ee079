import { ofUser } from '../../kit/ofUser.ts'
import { MZynOffline } from './MZynOffline.ts'
import { offlineStore } from './offlineStore.ts'
import { currentOwner } from './owner.ts'
import { listed } from './queue.ts'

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
  /** Of the innermost editor of an object. The rows of one that isn't known here are its own. */
  recordOf: (object: string): MZynOffline => states().findLast((state) => state.object === object)?.record ?? new MZynOffline(object),
  /** Whether the signed-in user has anything here that the server doesn't know. */
  isSyncRequired: (): boolean => listed(offlineStore.queue, currentOwner()).length > 0,
}
