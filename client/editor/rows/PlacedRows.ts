interface Drawn {
  element: HTMLElement
  over: AbortController
}

/** So many are drawn together when they come near the window: fewer than a slow phone draws in two frames. */
const together = 15

/** Rows one below another, by their ids. Those that the user comes near to are drawn, and for the others there is room. */
export class PlacedRows {
  readonly element = Object.assign(document.createElement('div'), { className: 'list' })
  readonly #drawn = new Map<string, Drawn>()
  #shown: readonly string[] = []
  /** The rows for which each gap has room. */
  #gaps = new Map<Element, readonly string[]>()
  readonly #sight = new IntersectionObserver((changes) => this.#follow(changes), { root: document, rootMargin: '1000px' })

  constructor(
    private readonly draw: (row: string, until: AbortSignal) => HTMLElement,
    until: AbortSignal,
  ) {
    until.addEventListener('abort', () => {
      this.#sight.disconnect()
      for (const { over } of this.#drawn.values()) over.abort()
    })
  }

  /** Shows these in place of all before. What has been drawn is kept, and what stays doesn't move. */
  show(rows: readonly string[]): void {
    this.#shown = rows
    for (const row of rows.slice(0, together)) this.#draw(row)
    this.#place()
  }

  /** The element of a row, drawn if need be; undefined where the row isn't shown. */
  bringOut(row: string): HTMLElement | undefined {
    if (!this.#shown.includes(row)) return undefined
    const isDrawn = this.#drawn.has(row)
    const element = this.#draw(row)
    if (!isDrawn) this.#place()
    return element
  }

  /** Draws rows anew: they are something else now. */
  renew(rows: readonly string[]): void {
    const drawn = rows.filter((row) => this.#drawn.has(row))
    for (const row of drawn) {
      this.#drawn.get(row)!.over.abort()
      this.#drawn.delete(row)
      if (this.#shown.includes(row)) this.#draw(row)
    }
    if (drawn.length) this.#place()
  }

  #draw(row: string): HTMLElement {
    const known = this.#drawn.get(row)
    if (known) return known.element
    const over = new AbortController()
    const element = this.draw(row, over.signal)
    this.#drawn.set(row, { element, over })
    return element
  }

  #follow(changes: readonly IntersectionObserverEntry[]): void {
    const near = changes.filter(({ isIntersecting }) => isIntersecting).flatMap(({ target }) => this.#gaps.get(target) ?? [])
    for (const row of near) this.#draw(row)
    if (near.length) this.#place()
  }

  /** Puts everything in its order without touching what stands there already: whoever types in a row would lose his place. */
  #place(): void {
    const wanted = new Set(this.#arrange())
    for (const element of [...this.element.children]) if (!wanted.has(element)) element.remove()
    let next = this.element.firstElementChild
    for (const element of wanted) {
      if (element === next) next = next.nextElementSibling
      else this.element.insertBefore(element, next)
    }
  }

  /** The rows that are drawn, and between them gaps for the others. */
  #arrange(): Element[] {
    this.#sight.disconnect()
    this.#gaps = new Map()
    const parts: Element[] = []
    let away: string[] = []
    const close = (): void => {
      if (!away.length) return
      const gap = Object.assign(document.createElement('div'), { className: 'rows-away' })
      gap.style.setProperty('--rows', String(away.length))
      this.#gaps.set(gap, away)
      this.#sight.observe(gap)
      parts.push(gap)
      away = []
    }
    for (const row of this.#shown) {
      const drawn = this.#drawn.get(row)
      if (drawn || away.length === together) close()
      if (drawn) parts.push(drawn.element)
      else away.push(row)
    }
    close()
    return parts
  }
}
