/*
 * Keeps one floating element that is in the page only while it tells something. Content is set
 * apart from place: attach comes before show, since the measures that update reads are 0 outside
 * the page, and hide does nothing when the element is already gone.
 */
import { cleanMarkup } from '../../kit/texts/markup.ts'

/** What is told of a place, beside the pointer. It goes as soon as its user does something else. */
export class Tooltip {
  readonly element = Object.assign(document.createElement('div'), { className: 'vetra-tooltip', role: 'status' })
  width = 0
  height = 0
  #shown?: AbortController

  constructor(private readonly gone = (): void => {}) {}

  attach(): void {
    document.body.append(this.element)
    this.#shown = new AbortController()
    const { signal } = this.#shown
    // Capture also hears inner boxes scroll, which doesn't bubble. The signal takes all three
    // listeners off in dettach.
    for (const event of ['scroll', 'pointerdown', 'keydown']) addEventListener(event, () => this.hide(), { capture: true, signal })
  }

  dettach(): void {
    this.element.classList.remove('tooltip-on-show')
    this.element.remove()
    this.#shown?.abort()
    this.gone()
  }

  isAttach = (): boolean => this.element.isConnected

  setHTML(html: string): void {
    this.element.replaceChildren(cleanMarkup(html))
  }

  setText(html: string): void {
    this.element.textContent = html.replace(/<[^>]*>/g, '')
  }

  show(x: number, y: number): void {
    this.element.classList.remove('tooltip-on-show')
    this.element.style.display = 'block'
    this.element.classList.add('tooltip-on-show')
    this.update(x, y)
  }

  /** On the side where there is more room, and never beyond the page. */
  update(x: number, y: number): void {
    const { offsetWidth: width, offsetHeight: height } = this.element
    const whole = document.body.clientWidth
    Object.assign(this, { width, height })
    // On a page 1000 wide, a tip of 200 goes to 600 - 200 - 15 + 10 = 395 for x = 600, and to 310
    // for x = 300.
    const left = (x > whole / 2 ? x - width - 15 : x) + 10
    this.element.style.left = `${Math.max(Math.min(left, whole - width), 0)}px`
    this.element.style.top = `${Math.max(y - height / 2.5, 0)}px`
  }

  hide(): void {
    if (this.isAttach()) this.dettach()
  }
}
