/** Draws one after another, first what its user is looking at: he may have scrolled past a hundred pages. */
export class NearestFirst {
  readonly #waiting = new Map<Element, () => Promise<void>>()
  #isAtWork = false

  constructor(private readonly until: AbortSignal) {}

  add(place: Element, draw: () => Promise<void>): void {
    this.#waiting.set(place, draw)
    if (!this.#isAtWork) void this.#work()
  }

  /** Its user has gone past it. */
  drop(place: Element): void {
    this.#waiting.delete(place)
  }

  async #work(): Promise<void> {
    this.#isAtWork = true
    while (this.#waiting.size && !this.until.aborted) {
      const [place] = [...this.#waiting.keys()].sort((one, other) => awayFrom(one) - awayFrom(other))
      const draw = this.#waiting.get(place!)!
      this.#waiting.delete(place!)
      await draw()
    }
    this.#isAtWork = false
  }
}

function awayFrom(element: Element): number {
  const { top, bottom } = element.getBoundingClientRect()
  return Math.max(0, -bottom, top - innerHeight)
}
