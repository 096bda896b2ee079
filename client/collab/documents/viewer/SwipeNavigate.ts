import type { Direction } from '../../../core/frame/gestures/SwipeNavigate.ts'

/** As far as a strip goes that has no further page. */
const bounce = 50
const calm = 300
const quick = 100

interface Manner {
  /** A shorter swipe springs back. */
  threshold?: number
  /** Hears of each page to which the user has moved, the first one being 1. */
  moved?(page: number): void
  until: AbortSignal
}

/** Moves a strip of pages, each as wide as the window around it, under a finger or a pressed mouse. */
export class SwipeNavigate {
  #page = 1
  /** Where the pointer went down, as long as it is down. */
  #start?: { id: number; x: number }

  constructor(
    readonly viewport: HTMLElement,
    readonly strip: HTMLElement,
    private readonly manner: Manner,
  ) {
    const heard = { signal: manner.until }
    viewport.addEventListener('pointerdown', (event) => this.#begin(event), heard)
    viewport.addEventListener('pointermove', (event) => this.#follow(event), heard)
    viewport.addEventListener('pointerup', (event) => this.#end(event), heard)
    viewport.addEventListener('pointercancel', () => this.#cancel(), heard)
    // The browser would carry away the picture itself.
    viewport.addEventListener('dragstart', (event) => event.preventDefault(), heard)
    // A phone that is turned shows the same page.
    const size = new ResizeObserver(() => this.#place())
    size.observe(viewport)
    manner.until.addEventListener('abort', () => size.disconnect(), { once: true })
  }

  get page(): number {
    return this.#page
  }

  get pages(): number {
    return this.strip.childElementCount
  }

  /** The page is there at once; a number that none has is ignored. */
  goTo(page: number): void {
    if (page < 1 || page > this.pages) return
    this.#page = page
    this.#place()
  }

  leads(direction: Direction): boolean {
    return direction === 'LEFT' ? this.#page < this.pages : this.#page > 1
  }

  /** "LEFT" brings the next page, as the finger does that pushes the strip there. */
  move(direction: Direction): void {
    const sign = direction === 'LEFT' ? -1 : 1
    if (!this.leads(direction)) {
      this.#place(sign * bounce, quick)
      setTimeout(() => this.#place(0, quick), quick)
      return
    }
    this.#page -= sign
    this.#place(0, calm)
    this.manner.moved?.(this.#page)
  }

  #place(aside = 0, duration = 0): void {
    this.strip.style.transition = duration ? `transform ${duration}ms` : ''
    this.strip.style.transform = `translate3d(${(1 - this.#page) * this.viewport.clientWidth + aside}px, 0, 0)`
  }

  #begin({ isPrimary, button, pointerId: id, clientX: x }: PointerEvent): void {
    if (isPrimary && !button) this.#start = { id, x }
  }

  #follow({ pointerId, clientX }: PointerEvent): void {
    if (pointerId !== this.#start?.id) return
    const distance = clientX - this.#start.x
    // From here on the pointer belongs to the strip; what is pressed without moving gets its click.
    if (Math.abs(distance) > 5) this.viewport.setPointerCapture(pointerId)
    this.#place(distance)
  }

  #end({ pointerId, clientX }: PointerEvent): void {
    if (pointerId !== this.#start?.id) return
    const distance = clientX - this.#start.x
    const direction = distance < 0 ? 'LEFT' : 'RIGHT'
    this.#start = undefined
    if (Math.abs(distance) > (this.manner.threshold ?? 30) && this.leads(direction)) this.move(direction)
    else if (distance) this.#place(0, calm)
  }

  #cancel(): void {
    if (this.#start) this.#place(0, calm)
    this.#start = undefined
  }
}
