import { ofUser } from '../../../kit/ofUser.ts'
import type { Post } from '../../../wire/social/posts.ts'
import type { Announcement } from '../../../wire/social/writing.ts'
import { isSameText } from '../SentOnce.ts'

/** A post that is known before the server lists it. */
export interface Announced extends Announcement {
  /** The server has answered since, and didn't list it. */
  isLate: boolean
  /** The newest post that was listed by then: what stands below that is an older one, whatever it says. */
  after: string
}

/** How many posts may come before the message that tells of the first of them. */
const lately = 10

/** What the user has written, by place: he finds it again when he comes back, and needn't write it anew. */
const own = ofUser(() => new Map<string, readonly Announced[]>())

/** Posts of one place that were told of by messages, or have just been written here. */
export class AnnouncedPosts {
  all: readonly Announced[]

  constructor(private readonly place: string) {
    this.all = own().get(place) ?? []
  }

  /** Who writes is told of his own post, too, and maybe before he has its id. */
  add(post: Announcement, listed: readonly Post[]): void {
    const isListed = post.id
      ? listed.some(({ id }) => id === post.id)
      : listed.slice(0, lately).some((one) => isSameText(one.message, post.message))
    const known = this.all.find((one) => isSameText(one.message, post.message) && !(one.id && post.id))
    if (isListed || (known && !post.id)) return
    this.#keep([{ ...post, isLate: false, after: listed[0]?.id ?? '' }, ...this.all.filter((one) => one !== known)])
  }

  /** The server lists these now. */
  settle(listed: readonly Post[]): void {
    const ids = new Set(listed.map(({ id }) => id))
    const found = new Set(this.all.flatMap(({ id }) => id ?? []))
    const isListed = ({ id, message, after }: Announced): boolean => {
      if (id) return ids.has(id)
      const last = listed.findIndex((post) => post.id === after)
      const newer = last < 0 ? listed : listed.slice(0, last)
      const post = newer.find((other) => !found.has(other.id) && isSameText(message, other.message))
      if (post) found.add(post.id)
      return post !== undefined
    }
    this.#keep(this.all.filter((one) => !isListed(one)).map((one) => ({ ...one, isLate: true })))
  }

  #keep(all: readonly Announced[]): void {
    this.all = all
    own().set(
      this.place,
      all.filter(({ id }) => id),
    )
  }
}
