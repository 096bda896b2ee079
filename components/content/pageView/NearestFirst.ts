/** A page waits for what it shows, and then for the next frame: pages side by side wait for the same one. */
const atOnce = 4

/** Draws first what its user is looking at, a few pages at a time: he may have scrolled past a hundred. The others take their turn one by one. */
export class NearestFirst {
  readonly #waiting = new Map<Element, () => Promise<void>>()
  #atWork = 0

  constructor(private readonly until: AbortSignal) {}

  add(place: Element, draw: () => Promise<void>): void {
    this.#waiting.set(place, draw)
    this.#work()
  }

  /** Its user has gone past it. */
  drop(place: Element): void {
    this.#waiting.delete(place)
  }

  #work(): void {
    while (this.#atWork < atOnce && this.#waiting.size && !this.until.aborted) {
      const [next] = Array.from(this.#waiting, ([place, draw]) => ({ place, draw, away: awayFrom(place) })).sort(
        (one, other) => one.away - other.away,
      )
      if (this.#atWork && next!.away) return
      this.#waiting.delete(next!.place)
      this.#atWork++
      void next!.draw().finally(() => {
        this.#atWork--
        this.#work()
      })
    }
  }
}

function awayFrom(element: Element): number {
  const { top, bottom } = element.getBoundingClientRect()
  return Math.max(0, -bottom, top - innerHeight)
}
