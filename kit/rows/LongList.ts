import { whenNear } from './whenNear.ts'

/** Rows of which those are drawn that the user comes near to; for the others there is room, so that he sees how many there are. */
export class LongList<Row> {
  #rows: readonly Row[] = []
  #drawn: HTMLElement[] = []
  #gone = new AbortController()
  readonly #away = Object.assign(document.createElement('div'), { className: 'rows-away' })

  /** `scroller` holds `body`, into which the rows are put, and nothing below it. */
  constructor(
    private readonly scroller: HTMLElement,
    private readonly body: HTMLElement,
    private readonly draw: (row: Row, place: number) => HTMLElement,
    until: AbortSignal,
    /** As many as a tall window shows, and no more than a slow phone draws between two keys. */
    private readonly step = 25,
  ) {
    // The keys of its search box lead through the rows. Some browsers would stop at the scroller, too, which has nothing to say.
    scroller.tabIndex = -1
    until.addEventListener('abort', () => this.#end())
  }

  get drawn(): readonly HTMLElement[] {
    return this.#drawn
  }

  /** These in place of all before, from the first one on, or where the user is. */
  show(rows: readonly Row[], stays = false): void {
    const [drawn, top] = stays ? [this.#drawn.length, this.scroller.scrollTop] : [0, 0]
    this.#end()
    this.#gone = new AbortController()
    this.#rows = rows
    this.#drawn = []
    this.body.replaceChildren()
    this.scroller.append(this.#away)
    this.#drawMore(Math.max(drawn, this.step))
    this.scroller.scrollTop = top
    if (this.#away.parentNode) whenNear(this.#away, () => this.#drawMore(this.step), this.#gone.signal, this.scroller)
  }

  /** With all rows before it. */
  elementAt(place: number): HTMLElement | undefined {
    if (place >= this.#drawn.length) this.#drawMore(place + 1 - this.#drawn.length)
    return this.#drawn[place]
  }

  #end(): void {
    this.#gone.abort()
    this.#away.remove()
  }

  #drawMore(count: number): void {
    const from = this.#drawn.length
    const more = this.#rows.slice(from, from + count).map((row, index) => this.draw(row, from + index))
    this.#drawn.push(...more)
    this.body.append(...more)
    const missing = this.#rows.length - this.#drawn.length
    this.#away.style.setProperty('--rows', String(missing))
    if (!missing) this.#away.remove()
  }
}
