import { html, render } from 'lit'
import type { ReactionId } from '../../../wire/social/reactions.ts'
import { text } from '../texts.ts'
import { reactionKinds } from './reactionKinds.ts'

const longPress = 500
/** A finger that strays so far from the bar means none of them. */
const astray = 90

/** Six reactions over the button that is held, or below it. The finger slides to one and lets go; a mouse points at the button, keys open it by "ArrowUp". */
export class ReactionsBar {
  readonly #element = Object.assign(document.createElement('div'), { className: 'reactions', role: 'group', ariaLabel: text.react })
  #timer?: ReturnType<typeof setTimeout>
  #near?: HTMLButtonElement
  #closedAt = Number.NEGATIVE_INFINITY

  constructor(
    private readonly button: HTMLElement,
    until: AbortSignal,
    private readonly choose: (id: ReactionId) => void,
  ) {
    render(
      html`${Object.entries(reactionKinds).map(
        ([id, { name, sign }]) =>
          html`<button type="button" value=${id} aria-label=${name} @click=${() => this.#take(id as ReactionId)}>${sign}</button>`,
      )}`,
      this.#element,
    )
    const listen = <Name extends keyof HTMLElementEventMap>(
      name: Name,
      hear: (event: HTMLElementEventMap[Name]) => void,
      element = button,
    ): void => element.addEventListener(name, hear, { signal: until })
    listen('pointerdown', ({ pointerType }) => {
      if (pointerType !== 'mouse') this.#timer = setTimeout(() => this.#open(), longPress)
    })
    listen('pointerenter', ({ pointerType }) => {
      if (pointerType === 'mouse') this.#timer = setTimeout(() => this.#open(), longPress)
    })
    listen('pointerleave', ({ pointerType }) => pointerType === 'mouse' && this.#leaveLater())
    listen('pointerleave', ({ pointerType }) => pointerType === 'mouse' && this.#leaveLater(), this.#element)
    listen('pointerenter', () => clearTimeout(this.#timer), this.#element)
    listen('touchmove', (event) => this.#move(event))
    listen('touchend', (event) => this.#end(event))
    listen('touchcancel', () => this.#close())
    listen('contextmenu', (event) => event.preventDefault())
    listen('keydown', (event) => {
      if (event.key !== 'ArrowUp') return
      event.preventDefault()
      this.#open()
      this.#element.querySelector('button')!.focus()
    })
    listen(
      'keydown',
      (event) => {
        if (event.key !== 'Escape') return
        event.stopPropagation()
        this.#close()
        button.focus()
      },
      this.#element,
    )
    until.addEventListener('abort', () => clearTimeout(this.#timer), { once: true })
  }

  /** The click that follows a long press. */
  get hasJustClosed(): boolean {
    return this.#element.isConnected || performance.now() - this.#closedAt < 400
  }

  #open(): void {
    this.#element.classList.remove('below')
    this.button.before(this.#element)
    // A short post at the top of the page leaves no room above its button.
    const header = parseFloat(getComputedStyle(this.button).scrollMarginTop) || 0
    this.#element.classList.toggle('below', this.#element.getBoundingClientRect().top < header)
  }

  #leaveLater(): void {
    clearTimeout(this.#timer)
    this.#timer = setTimeout(() => this.#close(), 300)
  }

  #close(): void {
    clearTimeout(this.#timer)
    this.#mark(undefined)
    if (!this.#element.isConnected) return
    this.#closedAt = performance.now()
    this.#element.remove()
  }

  #take(id: ReactionId): void {
    this.#close()
    this.choose(id)
    this.button.focus({ preventScroll: true })
  }

  #mark(near: HTMLButtonElement | undefined): void {
    this.#near?.classList.remove('near')
    near?.classList.add('near')
    this.#near = near
  }

  #move(event: TouchEvent): void {
    // A finger that moves before the bar has come scrolls the page.
    if (!this.#element.isConnected) {
      clearTimeout(this.#timer)
      return
    }
    if (event.cancelable) event.preventDefault()
    const { clientX, clientY } = event.touches[0]!
    const { top, bottom } = this.#element.getBoundingClientRect()
    const isNear = clientY > top - astray && clientY < bottom + astray
    const under = [...this.#element.children].find((one) => {
      const { left, right } = one.getBoundingClientRect()
      return clientX >= left && clientX < right
    })
    this.#mark(isNear ? (under as HTMLButtonElement | undefined) : undefined)
  }

  #end(event: TouchEvent): void {
    clearTimeout(this.#timer)
    const near = this.#near
    // A finger that has only held the button goes on to tap one.
    if (!this.#element.isConnected || !near) return
    event.preventDefault()
    this.#take(near.value as ReactionId)
  }
}
