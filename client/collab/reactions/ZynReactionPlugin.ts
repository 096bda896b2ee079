import { html, nothing, render } from 'lit'
import thumbsUp from 'lucide-static/icons/thumbs-up.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { type Reacting, type ReactionId, type Reactions, reactions } from '../../../wire/social/reactions.ts'
import type { Edition } from '../documents/Edition.ts'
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
  readonly #bar: ReactionsBar
  #all: readonly Reactions[] = []
  /** The user's own; shown at once, and taken back where the server didn't take it. */
  #own?: ReactionId
  #isAsking = false
  #loaded?: Promise<void>

  constructor(
    private readonly edition: Edition,
    private readonly about: Reacted,
  ) {
    this.#bar = new ReactionsBar(this.button, about.until, (chosen) => void this.#react(chosen))
    this.button.addEventListener('click', () => {
      // The end of a long press is no tap.
      if (!this.#bar.hasJustClosed) void this.#tap()
    })
    this.counts.addEventListener('click', () => showReactors(edition, this.#all, about.until))
    this.#draw()
  }

  /** Asks how things stand, once the post is near enough to be read. */
  load(): Promise<void> {
    this.#loaded = this.#ask({ post: this.about.post })
    return this.#loaded
  }

  /** Who taps before it is known how things stand is heard, too, unless he has reacted before. */
  async #tap(): Promise<void> {
    const seen = this.#own
    await this.#loaded
    if (seen === this.#own) await this.#react(seen ? undefined : '1')
  }

  async #react(now: ReactionId | undefined): Promise<void> {
    await this.#loaded
    if (this.#isAsking || now === this.#own) return
    const before = this.#own
    this.#own = now
    this.#draw()
    await this.#ask({ post: this.about.post, before, now }, () => {
      this.#own = before
    })
  }

  async #ask(reacting: Reacting, failed = (): void => {}): Promise<void> {
    const { edition, about } = this
    this.#isAsking = true
    const answer = await edition.ask(reactions, reacting, { server: about.server, busy: false, signal: about.until })
    this.#isAsking = false
    if (about.until.aborted) return
    if (answer.kind === 'reply') {
      this.#all = answer.reply
      this.#own = answer.reply.find(({ users }) => users.some(({ id }) => id.toLowerCase() === about.user.toLowerCase()))?.id
    } else failed()
    this.#draw()
    const isSaid = 'message' in answer && (reacting.now || reacting.before)
    if (!isSaid) return
    await edition.say(answer.message)
    // Without an answer the server may have it all the same.
    if (answer.kind === 'failed') await this.load()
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
