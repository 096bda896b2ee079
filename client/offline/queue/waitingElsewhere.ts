import { offlineStore } from './offlineStore.ts'
import { currentOwner } from './owner.ts'
import { isHere, isOf } from './queue.ts'

/** What waits for its user to go to another application or site. */
interface Waiting {
  workplace: string
  entries: number
  /** How many files of booked records wait for their upload. */
  files: number
}

export function waitingElsewhere(): Waiting[] {
  const owner = currentOwner()
  const places = new Map<string, Waiting>()
  for (const one of offlineStore.queue) {
    if (!isOf(one, owner) || isHere(one, owner)) continue
    const { workplace = '' } = one.owner
    const place = places.get(workplace) ?? { workplace, entries: 0, files: 0 }
    if (one.state.kind === 'booked') place.files += one.attachments.length
    else place.entries++
    places.set(workplace, place)
  }
  return [...places.values()]
}
