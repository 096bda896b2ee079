import { ofUser } from '../../../kit/ofUser.ts'
import type { Post } from '../../../wire/social/posts.ts'
import type { Announcement } from '../../../wire/social/writing.ts'

/** A post that is known before the server lists it. */
export interface Announced extends Announcement {
  /** The server has answered since, and didn't list it. */
  isLate: boolean
  /** The newest post that was listed by then: what stands below that is an older one, whatever it says. */
  after: string
}

/** So many posts may come before the message that tells of the first of them. */
const lately = 10

/** What the user has written, by place: he finds it again when he comes back, and needn't write it anew. */
const own = ofUser(() => new Map<string, readonly Announced[]>())

const isSame = (one: Announcement, post: Pick<Post, 'id' | 'message'>): boolean =>
  one.id ? one.id === post.id : one.message.trim() === post.message.trim()

/** Posts of one place that were told of by messages, or have just been written here. */
export class AnnouncedPosts {
  all: readonly Announced[]

  constructor(private readonly place: string) {
    this.all = own().get(place) ?? []
  }

  /** Who writes is told of his own post, too, and maybe late. */
  add(post: Announcement, listed: readonly Post[]): void {
    const known = this.all.find((one) => one.message.trim() === post.message.trim() && !(one.id && post.id))
    if (!post.id && (known || listed.slice(0, lately).some((one) => isSame(post, one)))) return
    this.#keep([{ ...post, isLate: false, after: listed[0]?.id ?? '' }, ...this.all.filter((one) => one !== known)])
  }

  /** The server lists these now. */
  settle(listed: readonly Post[]): void {
    const found = new Set<Post>()
    const isListed = (one: Announced): boolean => {
      const last = listed.findIndex(({ id }) => id === one.after)
      const newer = last < 0 ? listed : listed.slice(0, last)
      const post = newer.find((other) => !found.has(other) && isSame(one, other))
      if (post) found.add(post)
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
