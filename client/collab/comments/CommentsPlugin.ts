/*
 * Draws a tree of comments with boxes for writing, and passes what the user does on to the Thread
 * objects that hold the state. init reads the settings and must come before getAddUI, which makes
 * the topmost thread and starts the first load. Every thread calls back into #draw when it
 * changes, and that renders the whole tree into one lasting element. Typing redraws just the box
 * concerned. After loading and writing, #awaitNetwork arranges for unanswered requests to be made
 * up for.
 */
import { html, nothing, render, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import { repeat } from 'lit/directives/repeat.js'
import { sentLength } from '../../../wire/social/comments.ts'
import { text as frame } from '../../core/texts.ts'
import type { Edition } from '../documents/Edition.ts'
import type { Metadata } from '../documents/metadataKeys.ts'
import { textOf } from '../documents/readMetadata.ts'
import { SingleForm } from '../documents/ZynPlugin.ts'
import { text } from '../texts.ts'
import { commentTime } from './commentTime.ts'
import { Thread, type Topic } from './Thread.ts'

/**
 * Takes digits only: "12" gives 12 and "0" stays 0, while an empty text or "-1" gives the other
 * value.
 */
const wholeOr = (value: unknown, otherwise: number): number => (/^\d+$/.test(textOf(value)) ? Number(textOf(value)) : otherwise)

/** The comments on a record or a post: the first ones at once, the others and their replies for whoever wants them. */
export class CommentsPlugin extends SingleForm {
  #topic: Topic = { object: '', refSeries: '', refId: '', server: '', user: '', deepest: 0, first: 2 }
  #userName = ''
  readonly #element = Object.assign(document.createElement('div'), { className: 'comments-div' })
  /**
   * Set by getAddUI; hasEntry and isSending read it and can't be asked before.
   */
  #thread!: Thread

  constructor(readonly edition: Edition) {
    super()
  }

  init({ OBJ_NAME, REF_SERIES, REF_ID, HOST_URL, COMMENTS_MAX_LEVELS, COMMENTS_INITIAL_LOAD, USER_ID, USER_NAME }: Metadata): void {
    // Slashes at the end of the server's address are cut off, however many there are.
    this.#topic = {
      object: textOf(OBJ_NAME),
      refSeries: textOf(REF_SERIES),
      refId: textOf(REF_ID),
      server: textOf(HOST_URL).replace(/\/+$/, ''),
      user: textOf(USER_ID),
      deepest: wholeOr(COMMENTS_MAX_LEVELS, 0),
      first: wholeOr(COMMENTS_INITIAL_LOAD, 2),
    }
    this.#userName = textOf(USER_NAME)
  }

  getAddUI(): HTMLElement {
    this.#thread = new Thread(this.edition, this.#topic, () => this.#draw())
    // An empty draft means an open box, undefined means none. It is set before loading, because
    // load draws at once.
    if (this.edition.comments.hasBox) this.#thread.draft = ''
    void this.#load(this.#thread, this.#topic.first)
    return this.#element
  }

  /** Something is written here that hasn't arrived. */
  get hasEntry(): boolean {
    // Goes down through all replies, since a box may be open at any depth. Blanks alone don't
    // count as an entry.
    const isWritten = ({ draft, all }: Thread): boolean => Boolean(draft?.trim()) || all.some(isWritten)
    return this.isSending || isWritten(this.#thread)
  }

  /** The server hasn't said yet that it has it. */
  get isSending(): boolean {
    const isOnItsWay = ({ isSending, all }: Thread): boolean => isSending || all.some(isOnItsWay)
    return isOnItsWay(this.#thread)
  }

  async #load(thread: Thread, count?: number): Promise<void> {
    const why = await thread.load(count)
    // Comes before the message, so that waiting for the network doesn't depend on the user closing
    // it.
    this.#awaitNetwork()
    if (why) await this.edition.say(why)
  }

  async #write(thread: Thread): Promise<void> {
    const { longest } = this.edition.comments
    // What is too long is stopped here without a request and stays in its box. The length is that
    // of the text as sent, which can exceed what was typed.
    const why = sentLength(thread.draft ?? '') > longest ? text.longComment : await thread.write()
    this.#awaitNetwork()
    if (why) await this.edition.say(why)
  }

  /** What had no answer is asked for as soon as there is a network. */
  #awaitNetwork(): void {
    // One listener is enough for the whole tree, as catchUp goes through all threads.
    if (this.#isWaiting || !this.#thread.isBehind) return
    this.#isWaiting = true
    const catchUp = async (): Promise<void> => {
      // Lowered first, so that the call at the end can listen again if something is still
      // unanswered.
      this.#isWaiting = false
      // Once the element has left the page, nothing more is asked for.
      if (!this.#element.isConnected) return
      await this.#thread.catchUp()
      this.#awaitNetwork()
    }
    addEventListener('online', () => void catchUp(), { once: true })
  }
  #isWaiting = false

  #draw(): void {
    const { all, more, isLoading, hasFailed } = this.#thread
    // Threads are their own keys: they outlast a reload, so their elements do too. The button asks
    // for all that is left, except when the very first load failed: then nothing is here, and it
    // asks for the first few again. With first at 2, a failed start asks for 2; with 2 here and 5
    // older ones, it asks for those 5.
    render(
      html`<div class="comments-comments">${repeat(
        all,
        (one) => one,
        (one) => this.#drawThread(one),
      )}
          ${isLoading ? html`<p class="empty" role="status">${text.loadingComments}</p>` : nothing}
          ${!isLoading && !all.length ? html`<p class="empty">${hasFailed ? text.commentsNotLoaded : text.noComments}</p>` : nothing}
          ${
            !isLoading && (more || hasFailed)
              ? html`<button type="button" class="button comments-show-all" @click=${() => void this.#load(this.#thread, all.length || !hasFailed ? undefined : this.#topic.first)}>${hasFailed ? frame.tryAgain : text.showAll}</button>`
              : nothing
          }</div>
        ${this.#drawBox(this.#thread)}`,
      this.#element,
    )
  }

  #drawThread(thread: Thread): TemplateResult {
    const { comment, all, more, isLoading, draft } = thread
    // Only the topmost thread has no comment, and that one isn't drawn here.
    const { owner, ownerName, at, text: words } = comment!
    const reply = (): void => {
      thread.draft = ''
      this.#draw()
      // Works only after #draw, which has just made the textarea. The id is escaped because it
      // stands inside a selector.
      this.#element.querySelector<HTMLElement>(`[data-of="${CSS.escape(comment!.id)}"]`)?.focus()
    }
    return html`<div class="comment-container">${this.#markOf(thread, owner, ownerName)}<div class="comment-data">
      <div class="comment-content-header"><b class="header-left">${ownerName || owner}</b><small class="header-right">${commentTime(at)}</small></div>
      <div class="comment-content-body">${words}</div>
      <div class="comment-self-footer">${draft === undefined ? html`<button type="button" class="button" @click=${reply}>${text.reply}</button>` : nothing}
        ${more ? html`<button type="button" class="button soft" ?disabled=${isLoading} @click=${() => void this.#load(thread)}>${isLoading ? text.loadingComments : `${more} ${text.replies}`}</button>` : nothing}</div>
      ${this.#drawBox(thread)}
      <div class="comment-replies">${repeat(
        all,
        (one) => one,
        (one) => this.#drawThread(one),
      )}</div></div></div>`
  }

  /** Each thread has its own. It is drawn by itself, for hundreds of comments may stand above whoever types. */
  #drawBox(thread: Thread): HTMLElement | typeof nothing {
    const { draft, comment, isSending } = thread
    if (draft === undefined) return nothing
    const className = `write comment-compose ${comment ? 'comment-reply' : 'comments-compose-box make-comment'}`
    // The same div is used for as long as the thread lives, so a redrawing of the tree leaves the
    // textarea and its focus in place.
    const box = this.#boxes.get(thread) ?? Object.assign(document.createElement('div'), { className })
    this.#boxes.set(thread, box)
    const [hint, send] = comment ? [text.writeReply, text.reply] : [text.writeComment, text.post]
    // The draft is stored with each input, so it is up to date whenever the tree is drawn or the
    // text is sent.
    const type = ({ target }: Event): void => {
      thread.draft = (target as HTMLTextAreaElement).value
      this.#drawBox(thread)
    }
    // live compares the draft with what really stands in the textarea, not with what was rendered
    // last. While a comment is on its way the button is off, but typing goes on.
    render(
      html`${comment ? nothing : this.#markOf(thread, this.#topic.user, this.#userName)}<textarea rows="1" class="comment-text-area" data-of=${comment?.id ?? nothing} placeholder=${hint} aria-label=${hint}
        .value=${live(draft)} @input=${type}></textarea>
      <button type="button" class=${draft.trim() ? 'button primary' : 'button'} ?disabled=${!draft.trim() || isSending} @click=${() => void this.#write(thread)}>${send}</button>`,
      box,
    )
    return box
  }
  readonly #boxes = new WeakMap<Thread, HTMLElement>()

  /** Drawn once: each new one would ask the server for its picture again. */
  #markOf(thread: Thread, user: string, name: string): HTMLElement {
    // One mark for each thread is enough: the topmost shows the writer beside its box, the others
    // show the owner of their comment, and reply boxes have none. User and name matter only the
    // first time.
    const mark = this.#marks.get(thread) ?? this.edition.drawPerson(user, name)
    this.#marks.set(thread, mark)
    return mark
  }
  readonly #marks = new WeakMap<Thread, HTMLElement>()
}
