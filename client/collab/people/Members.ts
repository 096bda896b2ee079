import type { Member } from '../../../wire/social/members.ts'
import { type Entity, isSame } from '../../../wire/social/people.ts'
import { isMe, me } from '../groups/rights.ts'

/** Who belongs to a group or a circle that is being edited. Whoever edits it always does. */
export class Members {
  readonly #before: readonly Member[]
  #now: readonly Member[]

  constructor(known: readonly Member[]) {
    this.#before = [{ kind: 'U', ...me(), isPending: false }, ...known.filter(({ kind, id }) => kind !== 'U' || !isMe(id))]
    this.#now = this.#before
  }

  get all(): readonly Member[] {
    return this.#now
  }

  get added(): Member[] {
    return this.#now.filter((one) => !this.#before.includes(one))
  }

  get removed(): Member[] {
    return this.#before.filter((one) => !this.#now.includes(one))
  }

  get isChanged(): boolean {
    return this.added.length + this.removed.length > 0
  }

  /** False for one who is there already. */
  add(entity: Entity): boolean {
    if (this.#now.some((one) => isSame(one, entity)) || (entity.kind === 'U' && isMe(entity.id))) return false
    // Who was taken out by mistake is again what he was.
    this.#now = [...this.#now, this.#before.find((one) => isSame(one, entity)) ?? { ...entity, isPending: false }]
    return true
  }

  remove(member: Member): void {
    this.#now = this.#now.filter((one) => one !== member)
  }
}
