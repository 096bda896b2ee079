import { type Comment, comments, makeComment } from '../../../wire/social/comments.ts'
import type { Edition } from '../documents/Edition.ts'
import { reasonOf, SentOnce, type WrittenList } from '../SentOnce.ts'
import { text as said } from '../texts.ts'

/** What is commented on, and how. */
export interface Topic {
  object: string
  refSeries: string
  refId: string
  server: string
  /** The user code of whoever writes here. */
  user: string
  /** How deep answers may go; 0 for any depth. */
  deepest: number
  /** How many come at first. */
  first: number
}

/** How many comments are asked for where none has come yet. */
const few = 10

/** The answers to a record or to a comment, the newest first. */
export class Thread implements WrittenList {
  all: readonly Thread[] = []
  /** Older ones that are still to be asked for. */
  more = 0
  isLoading = false
  /** Not all that is here has come. */
  hasFailed = false
  /** The text of an answer that is being written here; nothing while there is no box. */
  draft?: string
  /** How far the server has been asked, as it counts. */
  #asked = 0
  /** How many were written here since. */
  #written = 0
  readonly #box: SentOnce

  constructor(
    private readonly edition: Edition,
    readonly topic: Topic,
    private readonly changed: () => void,
    readonly comment?: Comment,
    readonly parent?: Thread,
  ) {
    this.more = comment?.replies ?? 0
    const user = topic.user.toUpperCase()
    this.#box = new SentOnce((owner) => !user || owner.toUpperCase() === user, changed)
  }

  get isSending(): boolean {
    return this.#box.isSending
  }

  /** 1 for the comments on the record itself. */
  get level(): number {
    return this.parent ? this.parent.level + 1 : 0
  }

  /** So many, or all that are left. What is wrong, in words for the user; empty when nothing is. */
  async load(count?: number): Promise<string> {
    if (this.isLoading) return ''
    this.isLoading = true
    this.changed()
    let answer = this.hasFailed ? await this.renew(count) : await this.#ask(this.#asked + 1, count ?? this.#left)
    // Colleagues who write meanwhile move the oldest ones out of what was asked for.
    while (!count && answer.kind === 'reply' && this.more && answer.reply.comments.length)
      answer = await this.#ask(this.#asked + 1, this.#left)
    this.isLoading = false
    this.hasFailed = answer.kind !== 'reply'
    this.changed()
    return reasonOf(answer)
  }

  /** What was written here since has moved the others on. */
  get #left(): number {
    return this.more + this.#written
  }

  async #ask(from: number, count: number) {
    const { refSeries, server } = this.topic
    const refId = this.comment?.id ?? this.topic.refId
    const to = from + count - 1
    const isFirst = !this.comment && from === 1
    const answer = await this.edition.ask(comments, { refSeries, refId, from, to, isFirst }, { server, busy: false })
    if (answer.kind === 'reply') {
      this.more = answer.reply.more
      this.#asked = to
      this.#written = 0
      this.#place(answer.reply.comments)
    }
    return answer
  }

  /** Asks from the newest one on, until all that stands here lies within what was asked for: colleagues may have written since. */
  async renew(count = this.all.length || few) {
    let answer = await this.#ask(1, count)
    while (answer.kind === 'reply' && answer.reply.comments.length && this.#asked < this.all.length)
      answer = await this.#ask(this.#asked + 1, this.all.length - this.#asked)
    return answer
  }

  /** Answers may come along with the comments on a record. One whose own comment isn't here comes with that. */
  #place(found: readonly Comment[]): void {
    const isOwn = ({ parent }: Comment): boolean => Boolean(this.comment) || !parent || parent === this.topic.refId.trim()
    this.#add(found.filter(isOwn))
    for (const answer of found) {
      const thread = isOwn(answer) ? undefined : this.#find(answer.parent)
      if (thread) thread.#add([answer])
    }
  }

  #find(id: string): Thread | undefined {
    for (const thread of this.all) {
      const found = thread.comment!.id === id ? thread : thread.#find(id)
      if (found) return found
    }
    return undefined
  }

  #add(found: readonly Comment[]): void {
    const unknown = found.filter(({ id }) => !this.all.some(({ comment }) => comment!.id === id))
    const threads = unknown.map((comment) => new Thread(this.edition, this.topic, this.changed, comment, this))
    this.all = [...this.all, ...threads].sort((one, other) => other.comment!.at - one.comment!.at)
  }

  /** Where an answer to this one goes: below it, or beside it where it can't go any deeper. */
  get #target(): Thread {
    const { deepest } = this.topic
    return this.parent && deepest > 0 && this.level >= deepest ? this.parent : this
  }

  /** Comments that nobody has asked for yet are counted with the one that they answer. */
  get isKnown(): boolean {
    return this.comment !== undefined || this.#asked > 0
  }

  /** Older ones that were still to be asked for then are no news: only so many are as there are more than before. */
  mark(): () => readonly Comment[] {
    const [before, count] = [this.all, this.all.length + this.more]
    const since = (): number => Math.max(0, this.all.length + this.more - count)
    return () =>
      this.all
        .filter((one) => !before.includes(one))
        .slice(0, since())
        .map(({ comment }) => comment!)
  }

  /** The box is emptied once the comment is there. What is wrong, as `load` has it. */
  async write(): Promise<string> {
    const text = this.draft ?? ''
    if (!text.trim()) return ''
    const to = this.#target
    const { object, refSeries, refId, server } = this.topic
    const about = { object, refSeries, refId: to.comment?.id ?? refId, text }
    const answer = await this.#box.send({
      text,
      list: to,
      send: async () => {
        const answer = await this.edition.change(makeComment, about, { server, busy: false, unsure: said.maybeArrived })
        if (answer.kind === 'reply') to.#take(answer.reply)
        return answer
      },
      // Who went on typing meanwhile begins the next one.
      arrived: () => {
        if (this.draft === text) this.draft = this.comment ? undefined : ''
      },
    })
    return reasonOf(answer)
  }

  #take(written: Comment): void {
    this.#written += 1
    this.#add([written])
  }

  /** Something had no answer, here or further down. */
  get isBehind(): boolean {
    return this.hasFailed || this.#box.isOpen || this.all.some((one) => one.isBehind)
  }

  /** Asks for that anew. */
  async catchUp(): Promise<void> {
    await this.#box.catchUp()
    if (this.hasFailed) await this.load(this.topic.first)
    await Promise.all(this.all.map((one) => one.catchUp()))
  }
}
