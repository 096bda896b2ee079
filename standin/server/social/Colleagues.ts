/*
 * Holds the groups, circles, posts, reactions and comments that one visitor sees, starting from
 * the company's data and changed in memory. Posts of a group are made up from its texts, members
 * and documents when they are first asked for, and kept from then on. New posts go in front of
 * them, and their documents are stored in visitor.attached under post and group. colleaguesOf
 * gives each visitor his one instance, so all callers share the same state.
 */
import { writeDate } from '../../../kit/texts/dates.ts'
import { makeDocument } from '../../../wire/documents/documentXml.ts'
import type { Circle, CircleEntry } from '../../../wire/social/circles.ts'
import type { Comment } from '../../../wire/social/comments.ts'
import type { Group } from '../../../wire/social/groups.ts'
import type { Member } from '../../../wire/social/members.ts'
import type { Post, PostDocument } from '../../../wire/social/posts.ts'
import type { ReactionId } from '../../../wire/social/reactions.ts'
import { writeAnnouncement } from '../../../wire/social/writing.ts'
import type { OwnCircle, OwnGroup, User } from '../company.ts'
import { push } from '../push.ts'
import { company } from '../readCompany.ts'
import { chance, seedOf } from '../records/chance.ts'
import { findUser } from '../signIn/users.ts'
import type { Visitor } from '../visitors.ts'
import { toMembers } from './members.ts'

const hour = 3_600_000

/**
 * Optional values get defaults, and isInactive is turned round into isActive, so a group that says
 * nothing is active.
 */
const toGroup = ({
  code,
  name,
  description = '',
  image = '',
  owner,
  moderator = '',
  mayPost,
  isInactive,
  needsDocuments,
}: OwnGroup): Group => ({
  id: code,
  name,
  description,
  image,
  owner,
  moderator,
  mayPost,
  isActive: !isInactive,
  needsDocuments: needsDocuments ?? false,
  autoDownload: 'N',
  needsApproval: false,
  needsAcceptance: false,
})

/**
 * One circle in two forms, a short entry and the full description, together with its members.
 */
interface KnownCircle {
  entry: CircleEntry
  circle: Circle
  members: Member[]
}

/**
 * needsAcceptance follows from whether the company's data gives pending members for the circle.
 */
function toCircle({ code, name, description = '', image = '', owner, members, pending }: OwnCircle): KnownCircle {
  return {
    entry: { kind: 'C', id: code, name, image, owner },
    circle: { id: code, name, description, image, needsAcceptance: Boolean(pending) },
    members: toMembers(members, pending),
  }
}

interface Written {
  group: string
  user: Pick<User, 'code' | 'name'>
  message: string
  documents?: readonly PostDocument[]
  date?: string
}

/** What colleagues have said to each other, as one browser has left it. */
export class Colleagues {
  readonly groups = new Map(
    company.groups.map((group): [string, { group: Group; members: Member[] }] => [
      group.code,
      { group: toGroup(group), members: toMembers(group.members, group.pending) },
    ]),
  )
  /**
   * A circle whose code is that of a user is no circle of its own but that user's list, so it is
   * found through listOf instead.
   */
  readonly circles = new Map(
    company.circles.filter(({ code }) => !findUser(code)).map((circle): [string, KnownCircle] => [circle.code, toCircle(circle)]),
  )
  /**
   * The members are copied, so that changing a list leaves the company's data as it was.
   */
  readonly #lists = new Map(company.circles.map(({ code, members }): [string, string[]] => [code, [...members]]))
  /**
   * Filled by postsOf, group by group; reach posts through that method, or the made-up ones may be
   * missing.
   */
  readonly #posts = new Map<string, Post[]>()
  /** Of posts that somebody has looked at, by their ids: who has reacted, and how. */
  readonly reactions = new Map<string, Map<string, ReactionId>>()
  /** Of records and comments that somebody has looked at: what answers them. */
  readonly comments = new Map<string, Comment[]>()
  #ids = 0

  constructor(private readonly visitor: Visitor) {}

  /**
   * The counter is shared by all letters: P9001 may be followed by C9002.
   */
  newId = (letter: string): string => `${letter}${9000 + ++this.#ids}`

  now = (): string => writeDate(new Date(), company.company.dateTimeFormat)

  /** The users and circles that somebody has in his list, the newest first. */
  listOf(user: string): string[] {
    const known = this.#lists.get(user) ?? []
    // An unknown user gets an empty list, which is stored too, so that what a caller adds to it is
    // kept.
    this.#lists.set(user, known)
    return known
  }

  /** Of a group, or of the person whose code it is; the newest first. */
  postsOf(group: string): Post[] {
    // A group's posts are made up once. Doing it again would move their dates and lose whatever
    // was written since.
    const known = this.#posts.get(group) ?? this.#invent(group)
    this.#posts.set(group, known)
    return known
  }

  /** A post of somebody who writes into a group, or onto the page of a person. */
  write({ group, user, message, documents = [], date = this.now() }: Written): Post {
    const { code: owner, name: ownerName } = user
    const id = this.newId('P')
    // Settled at the time of writing, for whoever has the session then; without a session it is
    // false.
    const mayDelete = owner === this.visitor.session?.user.code
    const post = { id, owner, ownerName, message, date, documents, isDisabled: false, mayDelete }
    // postsOf first makes up the older posts if need be, so the new one lands in front of them.
    this.postsOf(group).unshift(post)
    // A new post starts with empty reactions and comments of its own, so it counts as looked at.
    this.reactions.set(id, new Map())
    this.comments.set(id, [])
    this.keepDocuments(id, group, documents)
    return post
  }

  /** The same, and the user of this browser is told. */
  announce(written: Written): void {
    const { owner, ownerName, message, date } = this.write(written)
    const announcement = writeAnnouncement({ group: written.group, message, owner, ownerName, date })
    // The room is the signed-in user's code. Without a session the post is still written, but
    // nobody is told.
    const room = this.visitor.session?.user.code
    if (room) push(this.visitor, room, { type: 'DEFAULT', data: announcement })
  }

  /** The documents of a post lie with the post and its group. */
  keepDocuments(post: string, group: string, documents: readonly PostDocument[]): void {
    const kept = documents.map(({ id, name, type }) => makeDocument({ id, name, type, documentType: 'Attachments' }))
    // The whole key is in lower case: post P9001 in group SALES lies under "colab_post_client
    // p9001~sales". Whoever looks it up must write it the same way.
    this.visitor.attached.set(`colab_post_client ${post}~${group}`.toLowerCase(), kept)
  }

  #invent(group: string): Post[] {
    const own = company.groups.find(({ code }) => code === group)
    // The page of a person is no group, so it starts without posts.
    if (!own) return []
    const { texts, members, documents = [] } = own
    const seed = seedOf(group)
    return Array.from({ length: own.posts }, (_, index) => {
      const owner = members[Math.floor(chance(seed, index) * members.length)]!
      // The extra one lets the count reach the full number: with two documents, 0.9 gives 2 and
      // 0.2 gives 0.
      const count = documents.length ? Math.floor(chance(seed, index, 1) * (documents.length + 1)) : 0
      // Numbers fall as the posts get older: of three, the first ends in -3 and is 5 hours old,
      // the last ends in -1 and is 15 hours old.
      const id = `P${group}-${own.posts - index}`
      const attached = documents
        .slice(0, own.needsDocuments ? Math.max(count, 1) : count)
        .map(([document, name]) => ({ id: document!, name: name!, type: name!.split('.').at(-1)!, url: '' }))
      this.keepDocuments(id, group, attached)
      const date = writeDate(new Date(Date.now() - (index + 1) * 5 * hour), company.company.dateTimeFormat)
      // Members may be written in another case than the user's code, hence the capitals. The
      // result stays with the kept post.
      const mayDelete = owner.toUpperCase() === this.visitor.session?.user.code
      return {
        id,
        owner,
        ownerName: findUser(owner)?.name ?? owner,
        message: texts[index % texts.length]!,
        date,
        documents: attached,
        isDisabled: false,
        mayDelete,
      }
    })
  }
}

export function colleaguesOf(visitor: Visitor): Colleagues {
  visitor.colleagues ??= new Colleagues(visitor)
  return visitor.colleagues
}
