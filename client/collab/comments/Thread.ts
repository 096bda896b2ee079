import { type Comment, comments, makeComment } from '../../../wire/social/comments.ts'
import type { Edition } from '../documents/Edition.ts'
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

/** The answers to a record or to a comment, the newest first. */
export class Thread {
  all: readonly Thread[] = []
  /** Older ones that are still to be asked for. */
  more = 0
  isLoading = false
  /** Nobody knows what is here. */
  hasFailed = false
  /** The text of an answer that is being written here; nothing while there is no box. */
  draft?: string
  isSending = false
  /** How far the server has been asked, as it counts. */
  #asked = 0
  /** How many were written here since: they have moved the others on. */
  #written = 0

  constructor(
    private readonly edition: Edition,
    readonly topic: Topic,
    private readonly changed: () => void,
    readonly comment?: Comment,
    readonly parent?: Thread,
  ) {
    this.more = comment?.replies ?? 0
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
    let answer = await this.#ask(count)
    // Colleagues who write meanwhile move the oldest ones out of what was asked for.
    while (!count && answer.kind === 'reply' && this.more && answer.reply.comments.length) answer = await this.#ask()
    this.isLoading = false
    this.hasFailed = answer.kind !== 'reply'
    this.changed()
    return 'message' in answer ? answer.message : ''
  }

  async #ask(count = this.more + this.#written) {
    const { refSeries, server } = this.topic
    const refId = this.comment?.id ?? this.topic.refId
    const isFirst = !this.comment && !this.all.length
    const [from, to] = [this.#asked + 1, this.#asked + count]
    const answer = await this.edition.ask(comments, { refSeries, refId, from, to, isFirst }, { server, busy: false })
    if (answer.kind === 'reply') {
      this.more = answer.reply.more
      this.#asked = to
      this.#written = 0
      this.#place(answer.reply.comments)
    }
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

  /** The box is emptied once the comment is there. */
  async write(): Promise<string> {
    const text = this.draft ?? ''
    if (this.isSending || !text.trim()) return ''
    this.isSending = true
    this.changed()
    const target = this.#target
    const { object, refSeries, refId, server } = this.topic
    const about = { object, refSeries, refId: target.comment?.id ?? refId, text }
    const answer = await this.edition.change(makeComment, about, { server, busy: false, unsure: said.maybeArrived })
    const isThere = answer.kind === 'reply' || (answer.kind === 'unknown' && (await target.#hasArrived(text)))
    this.isSending = false
    if (isThere) {
      // Who went on typing meanwhile begins the next one.
      this.draft = this.draft === text ? (this.comment ? undefined : '') : this.draft
      if (answer.kind === 'reply') target.#take(answer.reply)
    }
    this.changed()
    return isThere || !('message' in answer) ? '' : answer.message
  }

  #take(written: Comment): void {
    this.#written += 1
    this.#add([written])
  }

  /**
   * Where no answer came, the newest one tells whether the server has it: sent again, it would stand there twice. A colleague's "Thanks" is
   * not the user's own.
   */
  async #hasArrived(text: string): Promise<boolean> {
    const { refSeries, refId, server, user } = this.topic
    const about = { refSeries, refId: this.comment?.id ?? refId, from: 1, to: 1 }
    const answer = await this.edition.ask(comments, about, { server, busy: false })
    const newest = answer.kind === 'reply' ? answer.reply.comments[0] : undefined
    const isOwn = newest?.owner.toUpperCase() === user.toUpperCase() && newest.text.trim() === text.trim()
    const isNew = isOwn && !this.all.some(({ comment }) => comment!.id === newest.id)
    if (isNew) this.#take(newest)
    return isNew
  }
}
