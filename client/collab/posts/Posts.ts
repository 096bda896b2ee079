import { allPosts, newPosts, type Post, type PostPlace, somePosts } from '../../../wire/social/posts.ts'
import { type Announcement, deletePost as removal } from '../../../wire/social/writing.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'

type State = { kind: 'loading' } | { kind: 'ready' } | { kind: 'failed'; message: string }

/** How many come at once, and stand on one page of a large screen. */
export const pageSize = 10

/** What has been written in a group or a person's space, the newest first. */
export class Posts {
  all: readonly Post[] = []
  /** Told of by messages, or just written here; the posts themselves are on their way. */
  announced: readonly Announcement[] = []
  state: State = { kind: 'ready' }
  isComplete = false
  /** How many the server has above the newest that is here: it counts them, too. */
  #above = 0
  #isRefreshing = false
  #isOutdated = false

  /** `wholly`: all come at once, for they are turned over page by page. */
  constructor(
    readonly place: PostPlace,
    readonly wholly: boolean,
    private readonly until: AbortSignal,
    private readonly changed: () => void,
  ) {}

  async loadMore(): Promise<void> {
    if (this.state.kind === 'loading' || this.isComplete) return
    this.#set({ kind: 'loading' })
    const manner = { busy: false, signal: this.until } as const
    const from = this.all.length + this.#above + 1
    const answer = this.wholly
      ? await ask(allPosts, this.place, manner)
      : await ask(somePosts, { ...this.place, from, range: pageSize }, manner)
    if (this.until.aborted) return
    if (answer.kind !== 'reply') return this.#set({ kind: 'failed', message: 'message' in answer ? answer.message : '' })
    const { reply } = answer
    this.isComplete = this.wholly || reply.length < pageSize
    // New ones have moved the others down. What stands above a known one comes in at the top.
    const known = reply.findLastIndex(({ id }) => this.#placeOf(id) >= 0)
    if (known >= 0) this.#above = from + known - this.#placeOf(reply[known]!.id) - 1
    this.all = [...this.all, ...reply.slice(known + 1)]
    this.#set({ kind: 'ready' })
    if (this.#above) void this.refresh()
  }

  /** Posts that have come since; gives back why there are none to be had. Who asks while others are on their way may mean an even newer one. */
  async refresh(): Promise<string> {
    if (this.#isRefreshing) {
      this.#isOutdated = true
      return ''
    }
    this.#isRefreshing = true
    let why = ''
    do {
      this.#isOutdated = false
      const answer = await ask(newPosts, { ...this.place, last: this.all[0]?.id ?? '' }, { busy: false, signal: this.until })
      if (this.until.aborted) break
      if (answer.kind !== 'reply') {
        why = 'message' in answer ? answer.message : ''
        break
      }
      // While there was none, all of them come, and the first page may have been faster.
      const known = answer.reply.findIndex(({ id }) => this.#placeOf(id) >= 0)
      this.all = [...answer.reply.slice(0, known < 0 ? undefined : known), ...this.all]
      this.#above = 0
      this.announced = []
      this.changed()
    } while (this.#isOutdated)
    this.#isRefreshing = false
    return why
  }

  announce(post: Announcement): void {
    this.announced = [post, ...this.announced]
    this.changed()
    void this.refresh()
  }

  /** Takes a post back. What the user is told where that didn't work. */
  async delete(post: Post): Promise<string> {
    const answer = await ask(removal, { post: post.id, document: post.documents.at(-1)?.id ?? '' }, { signal: this.until })
    if (answer.kind !== 'reply') return 'message' in answer ? answer.message : ''
    this.all = this.all.map((one) => (one === post ? { ...post, isDisabled: true } : one))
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
  ...{ id: '', message, owner, ownerName, date, documents: [], isDisabled: false, mayDelete: false },
})

/** On a tablet and in the browser posts are turned over. */
export const isLarge = (onTablet: boolean): boolean => onTablet || session.page.callerInterface.toUpperCase() === 'BROWSER'
