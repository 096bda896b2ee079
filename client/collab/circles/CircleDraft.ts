import type { Circle, CircleChange } from '../../../wire/social/circles.ts'
import type { Member } from '../../../wire/social/members.ts'
import { Members } from '../people/Members.ts'

const newCircle: Circle = { id: '', name: '', description: '', image: '', needsAcceptance: true }

/** A circle as its owner would like it, until the server has it. */
export class CircleDraft {
  readonly circle: Circle
  readonly members: Members

  constructor(
    /** As the server knows it; nothing for a new one. */
    readonly before: Circle | undefined,
    known: readonly Member[],
  ) {
    this.circle = { ...(before ?? newCircle) }
    this.members = new Members(known)
  }

  get isChanged(): boolean {
    return this.members.isChanged || JSON.stringify(this.circle) !== JSON.stringify(this.before ?? newCircle)
  }

  change(before: Circle): CircleChange {
    const { circle, members } = this
    const said = { name: circle.name.trim(), description: circle.description.trim() }
    return { circle: { ...circle, ...said }, before, added: members.added, removed: members.removed }
  }
}
