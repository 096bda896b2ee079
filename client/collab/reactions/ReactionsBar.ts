import { html, render } from 'lit'
import type { ReactionId } from '../../../wire/social/reactions.ts'
import { text } from '../texts.ts'
import { reactionKinds } from './reactionKinds.ts'

const longPress = 500
/** Nobody holds a finger quite still. */
const jitter = 10
/** A finger that strays so far from the bar means none of them. */
const astray = 90

/**
 * Six reactions over the button that is held, or below it. The finger slides to one and lets go, or taps one afterwards; a mouse points at the
 * button, keys open the bar by "ArrowUp".
 */
export class ReactionsBar {
  /** There is one at a time. */
  static #last?: ReactionsBar
  readonly #element = Object.assign(document.createElement('div'), { className: 'reactions', role: 'group', ariaLabel: text.react })
  #timer?: ReturnType<typeof setTimeout>
  #shown?: AbortController
  #near?: HTMLButtonElement
  /** By the press that goes on, or was the last one: a click that ends it is no tap. */
  #isHeld = false
  #start = { x: 0, y: 0 }
  #hasSlid = false

  constructor(
    private readonly button: HTMLElement,
    until: AbortSignal,
    tap: () => void,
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
    listen('pointerdown', ({ pointerType, clientX: x, clientY: y }) => {
      this.#isHeld = this.#hasSlid = false
      this.#start = { x, y }
      if (pointerType === 'mouse') return
      this.#soon(longPress, () => {
        this.#isHeld = true
        this.#open()
      })
    })
    listen('click', () => {
      const endsPress = this.#isHeld
      this.#isHeld = false
      if (endsPress) return
      this.close()
      tap()
    })
    listen('pointerenter', ({ pointerType }) => {
      if (pointerType === 'mouse') this.#soon(longPress, () => this.#open())
    })
    for (const place of [button, this.#element])
      listen('pointerleave', ({ pointerType }) => pointerType === 'mouse' && this.#soon(300, () => this.close()), place)
    listen('pointerenter', () => clearTimeout(this.#timer), this.#element)
    listen('touchmove', (event) => this.#move(event))
    listen('touchend', (event) => this.#end(event))
    listen('touchcancel', () => this.close())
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
        this.close()
        button.focus()
      },
      this.#element,
    )
    until.addEventListener('abort', () => this.close(), { once: true })
  }

  #open(): void {
    if (this.#element.isConnected) return
    ReactionsBar.#last?.close()
    ReactionsBar.#last = this
    this.#shown = new AbortController()
    const pressed = ({ target }: Event): void => {
      if (![this.#element, this.button].some((own) => own.contains(target as Node))) this.close()
    }
    document.addEventListener('pointerdown', pressed, { capture: true, signal: this.#shown.signal })
    this.#element.classList.remove('below')
    this.button.before(this.#element)
    // A short post at the top of the page leaves no room above its button.
    const header = parseFloat(getComputedStyle(this.button).scrollMarginTop) || 0
    this.#element.classList.toggle('below', this.#element.getBoundingClientRect().top < header)
  }

  #soon(wait: number, run: () => void): void {
    clearTimeout(this.#timer)
    this.#timer = setTimeout(run, wait)
  }

  close(): void {
    clearTimeout(this.#timer)
    this.#mark(undefined)
    this.#element.remove()
    this.#shown?.abort()
  }

  #take(id: ReactionId): void {
    this.close()
    this.choose(id)
    this.button.focus({ preventScroll: true })
  }

  #mark(near: HTMLButtonElement | undefined): void {
    this.#near?.classList.remove('near')
    near?.classList.add('near')
    this.#near = near
  }

  #move(event: TouchEvent): void {
    const { clientX, clientY } = event.touches[0]!
    this.#hasSlid ||= Math.hypot(clientX - this.#start.x, clientY - this.#start.y) > jitter
    // A finger that moves before the bar has come scrolls the page.
    if (!this.#element.isConnected) {
      if (this.#hasSlid) clearTimeout(this.#timer)
      return
    }
    if (event.cancelable) event.preventDefault()
    if (!this.#hasSlid) return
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
    // A finger that has only held the button goes on to tap one.
    if (!this.#element.isConnected || !this.#hasSlid) return
    event.preventDefault()
    if (this.#near) this.#take(this.#near.value as ReactionId)
    else this.close()
  }
}
