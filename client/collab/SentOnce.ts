import type { Outcome } from './documents/Edition.ts'

/** A list into which colleagues write: comments, or posts. */
export interface WrittenList {
  /** Whether the server has ever said what stands there. */
  readonly isKnown: boolean
  /** Asks for it anew. */
  renew(): Promise<Outcome<unknown>>
  /** Notes what stands there now. Called later, the answer has what has come since. */
  mark(): () => readonly Written[]
}

export interface Written {
  /** Who has written it. */
  owner: string
  text: string
}

interface Sending<End> {
  text: string
  list: WrittenList
  send(): Promise<End>
  /** The server has it. */
  arrived(): void
}

/** Some servers keep lines and blanks in their own way. */
export const isSameText = (one: string, other: string): boolean => plain(one) === plain(other)
const plain = (text: string): string => text.replace(/\s+/g, ' ').trim()

/** Empty where the user knows it already. */
export const reasonOf = (answer: object): string => ('message' in answer ? String(answer.message) : '')

/**
 * What is sent from one box stands in its list once, also when the server's answer is lost. Then it is looked for among what has come since:
 * at once, as soon as there is a network, and before anything else leaves the box. As long as nobody answers to that, nothing is sent.
 */
export class SentOnce {
  /** Something is on its way, or looked for. */
  isSending = false
  /** Was sent without an answer: the server may have it. */
  #open?: { sent: Sending<unknown>; since: () => readonly Written[] }

  constructor(
    /** A colleague's "Thanks" is not the user's own. */
    private readonly isOwn: (owner: string) => boolean,
    private readonly changed: () => void,
  ) {}

  get isOpen(): boolean {
    return this.#open !== undefined
  }

  /** 'arrived': what was sent before is there, and nothing else has left. One at a time, for each may be about what the one before has sent. */
  send<End extends { kind: string }>(sending: Sending<End>): Promise<End | { kind: 'arrived' } | NoAnswer> {
    return this.#alone(() => this.#send(sending))
  }

  /** Looks for what had no answer. */
  async catchUp(): Promise<void> {
    if (this.isOpen) await this.#alone(() => this.#seek())
  }

  async #alone<End>(work: () => Promise<End>): Promise<End | NoAnswer> {
    if (this.isSending) return { kind: 'not sent' }
    this.isSending = true
    this.changed()
    try {
      return await work()
    } finally {
      this.isSending = false
      this.changed()
    }
  }

  async #send<End extends { kind: string }>(sending: Sending<End>): Promise<End | { kind: 'arrived' } | NoAnswer> {
    const { list } = sending
    const earlier = await this.#seek()
    if (earlier.kind !== 'missing') return earlier
    const known = list.isKnown ? undefined : await list.renew()
    if (known && known.kind !== 'reply') return known
    this.#open = { sent: sending, since: list.mark() }
    const answer = await sending.send()
    if (answer.kind === 'unknown') return (await this.#seek()).kind === 'arrived' ? { kind: 'arrived' } : answer
    this.#open = undefined
    if (answer.kind === 'reply') sending.arrived()
    return answer
  }

  async #seek(): Promise<{ kind: 'arrived' } | { kind: 'missing' } | NoAnswer> {
    if (!this.#open) return { kind: 'missing' }
    const { sent, since } = this.#open
    const answer = await sent.list.renew()
    if (answer.kind !== 'reply') return answer
    if (!since().some(({ owner, text }) => this.isOwn(owner) && isSameText(text, sent.text))) return { kind: 'missing' }
    this.#open = undefined
    sent.arrived()
    return { kind: 'arrived' }
  }
}

type NoAnswer = Exclude<Outcome<never>, { kind: 'reply' }>
