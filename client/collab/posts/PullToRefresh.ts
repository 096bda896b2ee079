/** How far a finger pulls the top of a page down until that means something. */
const enough = 50
const furthest = 150

/** Who pulls a page down that stands at its top wants to see what has come since. */
export class PullToRefresh {
  readonly #loader = Object.assign(document.createElement('div'), { className: 'outerLoder' })
  #start?: { x: number; y: number }
  #pulled = 0
  #isBusy = false

  constructor(
    private readonly page: HTMLElement,
    until: AbortSignal,
    private readonly refresh: () => Promise<void>,
  ) {
    this.#loader.append(Object.assign(document.createElement('span'), { className: 'refreshLoader loadIcon' }))
    page.addEventListener('touchstart', (event) => this.#begin(event), { signal: until, passive: true })
    page.addEventListener('touchmove', (event) => this.#move(event), { signal: until, passive: false })
    for (const end of ['touchend', 'touchcancel']) page.addEventListener(end, () => void this.#end(), { signal: until })
  }

  #begin({ touches: [finger], target }: TouchEvent): void {
    const isAtTop = (document.scrollingElement?.scrollTop ?? 0) === 0
    const isOurs = !(target as Element).closest('textarea, input')
    this.#start = isAtTop && isOurs && !this.#isBusy && finger ? { x: finger.clientX, y: finger.clientY } : undefined
  }

  #move(event: TouchEvent): void {
    if (this.#start === undefined) return
    const { clientX, clientY } = event.touches[0]!
    const { x, y } = this.#start
    if (!this.#pulled && Math.abs(clientX - x) > Math.abs(clientY - y)) {
      this.#start = undefined // the finger turns over the documents of a post
      return
    }
    this.#pulled = Math.min(clientY - y, furthest)
    if (this.#pulled <= 0) {
      this.#loader.remove()
      return
    }
    if (event.cancelable) event.preventDefault()
    if (!this.#loader.isConnected) this.page.append(this.#loader)
    this.#loader.style.setProperty('--pulled', `${this.#pulled}px`)
    this.#loader.style.opacity = String(Math.min(this.#pulled / enough, 1))
  }

  async #end(): Promise<void> {
    const isMeant = this.#start !== undefined && this.#pulled > enough
    this.#start = undefined
    this.#pulled = 0
    if (isMeant) {
      this.#isBusy = true
      await this.refresh()
      this.#isBusy = false
    }
    this.#loader.remove()
  }
}
