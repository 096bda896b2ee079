import { allPosts, newPosts, type Post, type PostPlace, somePosts } from '../../../wire/social/posts.ts'
import { type Announcement, deletePost as removal } from '../../../wire/social/writing.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { change } from '../../core/requests/change.ts'
import { session } from '../../core/session.ts'
import { reasonOf, type Written, type WrittenList } from '../SentOnce.ts'
import { text } from '../texts.ts'
import { type Announced, AnnouncedPosts } from './Announced.ts'

type State = { kind: 'loading' } | { kind: 'ready' } | { kind: 'failed'; message: string }

/** How many come at once, and stand on one page of a large screen. */
export const pageSize = 10

/** What has been written in a group or a person's space, the newest first. */
export class Posts implements WrittenList {
  all: readonly Post[] = []
  state: State = { kind: 'ready' }
  isComplete = false
  readonly #announced: AnnouncedPosts
  #refreshing?: Promise<Answer<unknown>>
  #isOutdated = false
  /** Posts that may have been deleted: no answer has said so. */
  readonly #doubted = new Set<string>()

  /** `wholly`: all come at once, for they are turned over page by page. */
  constructor(
    readonly place: PostPlace,
    readonly wholly: boolean,
    private readonly until: AbortSignal,
    private readonly changed: () => void,
  ) {
    this.#announced = new AnnouncedPosts(place.group)
  }

  /** The posts themselves are on their way, or wait for somebody who approves them. */
  get announced(): readonly Announced[] {
    return this.#announced.all
  }

  async loadMore(): Promise<void> {
    if (this.state.kind === 'loading' || this.isComplete) return
    this.#set({ kind: 'loading' })
    const found = await this.#findMore()
    if (this.until.aborted) return
    if (typeof found === 'string') return this.#set({ kind: 'failed', message: found })
    this.all = [...this.all, ...found.filter(({ id }) => this.#placeOf(id) < 0)]
    this.#announced.settle(this.all)
    this.#set({ kind: 'ready' })
  }

  /** The posts that follow the last one; or why there are none to be had. */
  async #findMore(isAgain = false): Promise<readonly Post[] | string> {
    const manner = { busy: false, signal: this.until } as const
    if (this.wholly) {
      const answer = await ask(allPosts, this.place, manner)
      this.isComplete = answer.kind === 'reply'
      return answer.kind === 'reply' ? answer.reply : reasonOf(answer)
    }
    // The server counts from the newest post, also from those that have come since. So the last known one is asked for again: what follows it
    // is older.
    const { length } = this.all
    const range = length ? pageSize + 1 : pageSize
    const answer = await ask(somePosts, { ...this.place, from: Math.max(length, 1), range }, manner)
    if (answer.kind !== 'reply') return reasonOf(answer)
    const { reply } = answer
    const known = reply.findLastIndex(({ id }) => this.#placeOf(id) >= 0)
    if (length && known !== 0 && !isAgain) {
      const news = await this.renew()
      if (news.kind !== 'reply' || this.until.aborted) return reasonOf(news)
      // More have come than a page holds.
      if (known < 0) return this.#findMore(true)
    }
    this.isComplete = reply.length < range
    return reply.slice(known + 1)
  }

  /** Asks for posts that have come since. Who asks while others are on their way may mean an even newer one. */
  renew(): Promise<Answer<unknown>> {
    this.#isOutdated = true
    this.#refreshing ??= this.#fetchNew().finally(() => {
      this.#refreshing = undefined
    })
    return this.#refreshing
  }

  async #fetchNew(): Promise<Answer<unknown>> {
    while (true) {
      this.#isOutdated = false
      const answer = await ask(newPosts, { ...this.place, last: this.all[0]?.id ?? '' }, { busy: false, signal: this.until })
      if (answer.kind !== 'reply' || this.until.aborted) return answer
      // While there was none, all of them come, and the first page may have been faster.
      const known = answer.reply.findIndex(({ id }) => this.#placeOf(id) >= 0)
      this.all = [...answer.reply.slice(0, known < 0 ? undefined : known), ...this.all]
      this.#announced.settle(this.all)
      this.changed()
      for (const id of this.#doubted) await this.#lookAgain(id)
      if (!this.#isOutdated) return answer
    }
  }

  get isKnown(): boolean {
    return this.all.length > 0 || this.isComplete
  }

  /** New posts stand above the one that was the newest. */
  mark(): () => readonly Written[] {
    const last = this.all[0]
    return () => this.all.slice(0, last && this.#placeOf(last.id)).map(({ owner, message }) => ({ owner, text: message }))
  }

  async #lookAgain(id: string): Promise<void> {
    const range = { from: this.#placeOf(id) + 1, range: pageSize }
    const answer = await ask(somePosts, { ...this.place, ...range }, { busy: false, signal: this.until })
    if (answer.kind !== 'reply') return
    this.#doubted.delete(id)
    const now = answer.reply.find((one) => one.id === id)
    this.all = this.all.map((one) => (one.id === id && now ? now : one))
    this.changed()
  }

  announce(post: Announcement): void {
    this.#announced.add(post, this.all)
    this.changed()
    void this.renew()
  }

  /** Takes a post back. What the user is told where that didn't work. */
  async delete(post: Post): Promise<string> {
    const answer = await change(
      removal,
      { post: post.id, document: post.documents.at(-1)?.id ?? '' },
      { signal: this.until, unsure: text.maybeDeleted },
    )
    if (answer.kind === 'unknown') {
      this.#doubted.add(post.id)
      void this.renew()
    }
    if (answer.kind !== 'reply') return 'message' in answer ? answer.message : ''
    this.all = this.all.map((one) => (one.id === post.id ? { ...one, isDisabled: true } : one))
    this.changed()
    return ''
  }

  #placeOf = (id: string): number => this.all.findIndex((known) => known.id === id)

  #set(state: State): void {
    this.state = state
    this.changed()
  }
}

/** As a post, for whoever draws it. */
export const postOf = ({ message, owner, ownerName, date }: Announcement): Post => ({
  id: '',
  message,
  owner,
  ownerName,
  date,
  documents: [],
  isDisabled: false,
  mayDelete: false,
})

/** On a tablet and in the browser posts are turned over. */
export const isLarge = (onTablet: boolean): boolean => onTablet || session.page.callerInterface.toUpperCase() === 'BROWSER'
