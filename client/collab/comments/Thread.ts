import { type Comment, comments, makeComment } from '../../../wire/social/comments.ts'
import type { Edition, Outcome } from '../documents/Edition.ts'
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

/** Was sent without an answer: the server may have it. */
interface Sent {
  text: string
  to: Thread
  /** What stood there already. */
  before: readonly Thread[]
}

/** So many are asked for where none has come yet. */
const few = 10

/** Empty where the user knows it already. */
const reasonOf = (answer: object): string => ('message' in answer ? String(answer.message) : '')

/** The answers to a record or to a comment, the newest first. */
export class Thread {
  all: readonly Thread[] = []
  /** Older ones that are still to be asked for. */
  more = 0
  isLoading = false
  /** Not all that is here has come. */
  hasFailed = false
  /** The text of an answer that is being written here; nothing while there is no box. */
  draft?: string
  isSending = false
  /** How far the server has been asked, as it counts. */
  #asked = 0
  /** How many were written here since. */
  #written = 0
  /** From the box of this thread. Until the server has said whether it has that, nothing else leaves: it would stand there twice. */
  #sent?: Sent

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
    let answer = this.hasFailed ? await this.#renew(count) : await this.#ask(this.#asked + 1, count ?? this.#left)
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
  async #renew(count = this.all.length || few) {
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

  /** The box is emptied once the comment is there. What is wrong, as `load` has it. */
  write(): Promise<string> {
    const text = this.draft ?? ''
    return text.trim() ? this.#withBox(() => this.#send(text)) : Promise.resolve('')
  }

  /** One at a time, for each may be about what the one before has sent. */
  async #withBox(work: () => Promise<string>): Promise<string> {
    if (this.isSending) return ''
    this.isSending = true
    this.changed()
    const why = await work()
    this.isSending = false
    this.changed()
    return why
  }

  async #send(text: string): Promise<string> {
    const earlier = await this.#seek()
    if (earlier.kind !== 'missing') return reasonOf(earlier)
    const to = this.#target
    const { object, refSeries, refId, server } = this.topic
    const about = { object, refSeries, refId: to.comment?.id ?? refId, text }
    this.#sent = { text, to, before: to.all }
    const answer = await this.edition.change(makeComment, about, { server, busy: false, unsure: said.maybeArrived })
    if (answer.kind === 'unknown') return (await this.#seek()).kind === 'arrived' ? '' : answer.message
    if (answer.kind !== 'reply') this.#sent = undefined
    else {
      this.#settle(text)
      if (answer.reply) to.#take(answer.reply)
      else to.hasFailed = (await to.#renew()).kind !== 'reply'
    }
    return reasonOf(answer)
  }

  /** Whether the server has what was sent last. A colleague's "Thanks" is not the user's own. */
  async #seek(): Promise<{ kind: 'arrived' | 'missing' } | Exclude<Outcome<never>, { kind: 'reply' }>> {
    if (!this.#sent) return { kind: 'missing' }
    const { text, to, before } = this.#sent
    const answer = await to.#renew()
    if (answer.kind !== 'reply') return answer
    const user = this.topic.user.toUpperCase()
    const since = before[0]?.comment?.at ?? 0
    const isIt = (one: Thread): boolean => {
      const { owner, at, text: words } = one.comment!
      return at >= since && !before.includes(one) && (!user || owner.toUpperCase() === user) && words.trim() === text.trim()
    }
    if (!to.all.some(isIt)) return { kind: 'missing' }
    this.#settle(text)
    return { kind: 'arrived' }
  }

  /** The comment is there. Who went on typing meanwhile begins the next one. */
  #settle(text: string): void {
    this.#sent = undefined
    if (this.draft === text) this.draft = this.comment ? undefined : ''
  }

  #take(written: Comment): void {
    this.#written += 1
    this.#add([written])
  }

  /** Something had no answer, here or further down. */
  get isBehind(): boolean {
    return this.hasFailed || Boolean(this.#sent) || this.all.some((one) => one.isBehind)
  }

  /** Asks for that anew. */
  async catchUp(): Promise<void> {
    if (this.#sent) await this.#withBox(async () => reasonOf(await this.#seek()))
    if (this.hasFailed) await this.load(this.topic.first)
    await Promise.all(this.all.map((one) => one.catchUp()))
  }
}
