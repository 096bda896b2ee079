import { html, nothing, render } from 'lit'
import thumbsUp from 'lucide-static/icons/thumbs-up.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { type ReactionId, type Reactions, react, reactions } from '../../../wire/social/reactions.ts'
import type { ChangeOutcome, Edition, Outcome } from '../documents/Edition.ts'
import { text } from '../texts.ts'
import { ReactionsBar } from './ReactionsBar.ts'
import { reactionKinds } from './reactionKinds.ts'
import { showReactors } from './showReactors.ts'

interface Reacted {
  post: string
  user: string
  server: string
  until: AbortSignal
}

/** How colleagues react to a post. A tap likes it or takes the user's reaction back; who holds the button chooses among six. */
export class ZynReactionPlugin {
  /** Stand at the two ends of the row below a post. */
  readonly button = Object.assign(document.createElement('button'), { type: 'button' })
  readonly counts = Object.assign(document.createElement('button'), {
    type: 'button',
    className: 'button Zyn-countFlowPanel',
    hidden: true,
  })
  #all: readonly Reactions[] = []
  /** The user's own; shown at once, and taken back where the server didn't take it. */
  #own?: ReactionId
  #isAsking = false
  #loaded?: Promise<Outcome<Reactions[]>>

  constructor(
    private readonly edition: Edition,
    private readonly about: Reacted,
  ) {
    new ReactionsBar(
      this.button,
      about.until,
      () => void this.#tap(),
      (chosen) => void this.#react(chosen),
    )
    this.counts.addEventListener('click', () => showReactors(edition, this.#all, about.until))
    this.#draw()
  }

  /** Asks how things stand, once the post is near enough to be read. */
  load(): Promise<Outcome<Reactions[]>> {
    const { edition, about } = this
    const hear = async (): Promise<Outcome<Reactions[]>> => {
      const answer = await this.#asking(edition.ask(reactions, { post: about.post }, this.#manner))
      this.#take(answer)
      return answer
    }
    this.#loaded = hear()
    return this.#loaded
  }

  /** As long as nobody knows how things stand, a reaction may be his second one: its user reads why he has to wait. */
  async #isKnown(): Promise<boolean> {
    const before = await this.#loaded
    const answer = before?.kind === 'reply' ? before : await this.load()
    if ('message' in answer) await this.edition.say(answer.message)
    return answer.kind === 'reply'
  }

  /** Who taps before it is known how things stand is heard, too, unless he has reacted before. */
  async #tap(): Promise<void> {
    const seen = this.#own
    if ((await this.#isKnown()) && seen === this.#own) await this.#react(seen ? undefined : '1')
  }

  async #react(now: ReactionId | undefined): Promise<void> {
    if (!(await this.#isKnown()) || this.#isAsking || now === this.#own) return
    const before = this.#own
    this.#own = now
    this.#draw()
    const { edition, about } = this
    const answer = await this.#asking(edition.change(react, { post: about.post, before, now }, { ...this.#manner, unsure: 'harmless' }))
    if (about.until.aborted) return
    if (answer.kind !== 'reply') this.#own = before
    this.#take(answer)
    if (answer.kind === 'reply' && !answer.reply) await this.load()
    if (!('message' in answer)) return
    await edition.say(answer.message)
    if (answer.kind === 'unknown') await this.load()
  }

  get #manner() {
    return { server: this.about.server, busy: false, signal: this.about.until } as const
  }

  async #asking<Answer>(answer: Promise<Answer>): Promise<Answer> {
    this.#isAsking = true
    return answer.finally(() => {
      this.#isAsking = false
    })
  }

  /** An answer may tell of all reactions as they are then. */
  #take(answer: Outcome<Reactions[]> | ChangeOutcome<Reactions[] | undefined>): void {
    const { user, until } = this.about
    if (until.aborted) return
    if (answer.kind === 'reply' && answer.reply) {
      this.#all = answer.reply
      this.#own = answer.reply.find(({ users }) => users.some(({ id }) => id.toLowerCase() === user.toLowerCase()))?.id
    }
    this.#draw()
  }

  #draw(): void {
    const kind = this.#own && reactionKinds[this.#own]
    this.button.className = 'button Zyn-ImgLabelFlwpnl'
    this.button.setAttribute('Id', this.#own ?? '0')
    this.button.ariaPressed = String(Boolean(kind))
    render(
      html`${kind ? html`<span class="emoji" aria-hidden="true">${kind.sign}</span>${kind.name}` : html`${icon(thumbsUp)}${text.like}`}`,
      this.button,
    )
    const total = this.#all.reduce((sum, { count }) => sum + count, 0)
    this.counts.hidden = !total
    this.counts.ariaLabel = `${total} ${text.whoReacted}`
    render(
      total ? html`<span class="emoji" aria-hidden="true">${this.#all.map(({ id }) => reactionKinds[id].sign)}</span>${total}` : nothing,
      this.counts,
    )
  }
}
