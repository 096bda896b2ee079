import type { GroupChange } from '../../../wire/social/groupEditing.ts'
import { type Group, writeGroup } from '../../../wire/social/groups.ts'
import type { Member } from '../../../wire/social/members.ts'
import { session } from '../../core/session.ts'
import { Members } from '../people/Members.ts'
import { isMe } from './rights.ts'

const newGroup = (): Group => ({
  id: '',
  name: '',
  description: '',
  image: '',
  owner: session.user.userID,
  moderator: '',
  mayPost: 'A',
  isActive: true,
  needsDocuments: true,
  autoDownload: 'Y',
  needsApproval: true,
  needsAcceptance: true,
})

const isSamePerson = (one: string, other: string): boolean => one.toLowerCase() === other.toLowerCase() || (isMe(one) && isMe(other))

/** A group as its owner would like it, until the server has it. */
export class GroupDraft {
  readonly group: Group
  readonly members: Members
  /** What stands in the box of the moderator: his name. */
  moderatorName: string
  readonly #first: Group
  readonly #firstModerator: string

  constructor(
    readonly before: Group | undefined,
    known: readonly Member[],
  ) {
    this.#first = before ?? newGroup()
    this.group = { ...this.#first }
    this.members = new Members(known)
    const { moderator } = this.group
    this.moderatorName = moderator && (this.people.find(({ id }) => isSamePerson(id, moderator))?.name ?? moderator)
    this.#firstModerator = this.moderatorName
  }

  /** Who can be its moderator. */
  get people(): Member[] {
    return this.members.all.filter(({ kind }) => kind === 'U')
  }

  get isChanged(): boolean {
    const [now, then] = [writeGroup(this.group), writeGroup(this.#first)]
    return this.members.isChanged || this.moderatorName !== this.#firstModerator || JSON.stringify(now) !== JSON.stringify(then)
  }

  chooseModerator({ id, name }: Member): void {
    this.group.moderator = id
    this.moderatorName = name
  }

  /** The id of the member whose name was entered, an empty one for none; nothing when nobody is called that. Of two with one name one has to be chosen. */
  findModerator(): string | undefined {
    const name = this.moderatorName.trim()
    if (!name) return ''
    const { moderator } = this.group
    // The server may name him by his number as an employee, by which no member is known: he stays.
    if (name === moderator) return moderator
    const named = this.people.filter((one) => one.name === name)
    if (named.some(({ id }) => isSamePerson(id, moderator))) return moderator
    return named.length === 1 ? named[0]!.id : undefined
  }

  change(): GroupChange {
    const { group, before, members } = this
    const said = { name: group.name.trim(), description: group.description.trim(), moderator: this.findModerator() ?? '' }
    return { group: { ...group, ...said }, before, added: members.added, removed: members.removed }
  }
}
