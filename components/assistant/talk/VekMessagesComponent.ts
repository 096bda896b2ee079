import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import sparkles from 'lucide-static/icons/sparkles.svg?raw'
import { timer } from 'rxjs'
import { icon } from '../../../kit/icon.ts'
import { initialsOf, showPicture } from '../../../kit/popups/showPicture.ts'
import { notedUser } from '../../../kit/stores/noted.ts'
import { profileImagePath } from '../../../wire/documents/profileImage.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { belowServer } from '../../host/serverAddress.ts'
import type { Conversation, Message } from './Conversation.ts'
import { drawAnswer } from './drawAnswer.ts'
import { TimeAgoPipe } from './TimeAgoPipe.ts'

const aMinute = 60_000
/** How far from the end the user still looks at the newest message, in pixels. */
const nearEnd = 40

/** What was asked and answered, the newest last. */
@customElement('vek-messages')
export class VekMessagesComponent extends HostElement {
  @input(undefined, { attribute: false }) conversation!: Conversation
  private messages: readonly Message[] = []
  /** Drawn once: the answers' markup, and the user's picture beside each question. */
  readonly #drawn = new WeakMap<Message, HTMLElement>()
  #isAtEnd = true
  /** How far the list was scrolled: out of the document that is lost. */
  #top = 0
  #height = 0
  readonly #size = new ResizeObserver(() => {
    this.#height = this.#list.clientHeight
    if (this.#isAtEnd) this.scrollToBottom()
  })

  override connectedCallback(): void {
    super.connectedCallback()
    if (this.hasUpdated && !this.#isAtEnd) this.#list.scrollTop = this.#top
  }

  protected override willUpdate(): void {
    if (this.hasUpdated) return
    this.follow(this.conversation.messages, (messages) => {
      // A page that comes back brings the list that is here already.
      if (messages === this.messages) return
      this.messages = messages
      this.#isAtEnd = true
      this.requestUpdate()
      // On a touch screen the keyboard would come, and cover the answer.
      if (matchMedia('(pointer: fine)').matches) document.getElementById('vek-intent-input')?.focus({ preventScroll: true })
    })
    // At once, too: the conversation may have been closed for hours.
    this.follow(timer(0, aMinute), () => this.requestUpdate())
  }

  /** The keyboard, and whatever is offered above it, take their room from the list. */
  protected override firstUpdated(): void {
    this.#size.observe(this.#list)
    this.#size.observe(this.#list.firstElementChild!)
  }

  protected override updated(): void {
    if (this.#isAtEnd) this.scrollToBottom()
  }

  get #list(): HTMLElement {
    return this.querySelector<HTMLElement>('#vek-message-list')!
  }

  private scrollToBottom(): void {
    const list = this.#list
    list.scrollTop = list.scrollHeight + 400
  }

  private readonly noteScroll = (): void => {
    const { scrollTop, scrollHeight, clientHeight } = this.#list
    // The browser scrolls by itself when the list gets another height.
    if (clientHeight !== this.#height) return
    this.#top = scrollTop
    this.#isAtEnd = scrollHeight - clientHeight - scrollTop < nearEnd
  }

  protected override render(): TemplateResult {
    return html`<section id="vek-message-list" class="vek-content" role="log" aria-label="Conversation" tabindex="0" @scroll=${this.noteScroll}>
      <ol class="vek-message">${this.messages.map((message) => this.drawMessage(message))}</ol>
    </section>`
  }

  private drawMessage(message: Message): TemplateResult {
    if (message.kind === 'question')
      return html`<li><div class="msg-bubble vek-to">${message.text}</div>${this.once(message, drawUser)}<small>${TimeAgoPipe.transform(message.at)}</small></li>`
    if (message.kind === 'waiting')
      return html`<li><div class="msg-bubble vek-chat-bubble-from"><span class="loadIcon"></span>Please wait...</div></li>`
    if (message.kind === 'failed')
      return html`<li><div class="msg-bubble vek-chat-bubble-from">${message.reason}<br /><button type="button" class="button" @click=${message.tryAgain}>Try again</button></div></li>`
    const { modelName } = message.answer
    return html`<li>${this.once(message, () => drawAnswer(message.answer))}${
      modelName
        ? html`<small class="msg-inferred"><span class="msg-powered-by-icon">${icon(sparkles)}</span><span class="msg-model-name">${modelName}</span></small>`
        : nothing
    }</li>`
  }

  private once(message: Message, draw: () => HTMLElement): HTMLElement {
    const drawn = this.#drawn.get(message) ?? draw()
    this.#drawn.set(message, drawn)
    return drawn
  }
}

function drawUser(): HTMLElement {
  const mark = Object.assign(document.createElement('span'), { className: 'mark userImage', ariaHidden: 'true' })
  const name = notedUser()
  showPicture(mark, initialsOf(name), name && belowServer(profileImagePath(name)))
  return mark
}
