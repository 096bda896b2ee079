import type { FeedRecord } from './FeedRecord.ts'

interface Manner {
  draw(rows: readonly FeedRecord[]): Promise<HTMLElement[]>
  /** The row stands in the page: for the first time, or again. */
  drawn(row: FeedRecord, element: HTMLElement): void
  /** The user will soon have seen them all. */
  endNear(): void
  until: AbortSignal
}

/** Rows that are drawn together when they come near the screen, and taken out when they are far away. */
interface Block {
  rows: readonly FeedRecord[]
  near: boolean
  drawn: Map<FeedRecord, HTMLElement>
}

const blockLength = 30

/** Thousands of rows, of which the page holds those near the screen. */
export class FeedList {
  /** Filled here: pages put it in as it is. */
  readonly element = document.createElement('div')
  readonly #end = document.createElement('div')
  readonly #sight = new IntersectionObserver((changes) => this.#follow(changes), { rootMargin: '100% 0px' })
  #blocks = new Map<Element, Block>()

  constructor(private readonly manner: Manner) {
    this.element.className = 'list'
    this.element.role = 'list'
    this.element.append(this.#end)
    this.element.addEventListener('keydown', tapByKey)
    manner.until.addEventListener('abort', () => this.#sight.disconnect())
  }

  /** These in place of all before. Answers once the first ones can be seen. */
  show(rows: readonly FeedRecord[]): Promise<void> {
    this.#sight.disconnect()
    this.#blocks = new Map()
    this.element.replaceChildren(this.#end)
    return this.append(rows)
  }

  async append(rows: readonly FeedRecord[]): Promise<void> {
    const blocks = this.#blocks
    const first = rows.slice(0, blockLength)
    const elements = await this.manner.draw(first)
    if (this.#blocks !== blocks) return // others have been shown meanwhile
    for (let from = 0; from < rows.length; from += blockLength) this.#add(rows.slice(from, from + blockLength), from ? [] : elements)
    // Asked anew: the end may be as near as before.
    this.#sight.unobserve(this.#end)
    this.#sight.observe(this.#end)
  }

  elementOf(row: FeedRecord): HTMLElement | undefined {
    for (const { drawn } of this.#blocks.values()) if (drawn.has(row)) return drawn.get(row)
    return undefined
  }

  async redraw(row: FeedRecord): Promise<void> {
    const [element] = await this.manner.draw([row])
    const [place, block] = [...this.#blocks].find(([, { drawn }]) => drawn.has(row)) ?? []
    if (!element || !place || !block) return
    place.children[block.rows.indexOf(row)]?.replaceChildren(element)
    block.drawn.set(row, element)
    this.manner.drawn(row, element)
  }

  /** The others stay where the user sees them. */
  remove(row: FeedRecord): void {
    const block = [...this.#blocks.values()].find(({ rows }) => rows.includes(row))
    if (!block) return
    block.rows = block.rows.filter((one) => one !== row)
    block.drawn.get(row)?.parentElement?.remove()
    block.drawn.delete(row)
  }

  #add(rows: readonly FeedRecord[], elements: readonly HTMLElement[]): void {
    const place = document.createElement('div')
    place.className = 'rows-away'
    place.style.setProperty('--rows', String(rows.length))
    const block: Block = { rows, near: elements.length > 0, drawn: new Map() }
    this.#blocks.set(place, block)
    this.#end.before(place)
    if (elements.length) this.#fill(place, block, elements)
    this.#sight.observe(place)
  }

  #follow(changes: readonly IntersectionObserverEntry[]): void {
    for (const { target, isIntersecting, boundingClientRect } of changes) {
      if (target === this.#end && isIntersecting) this.manner.endNear()
      const block = this.#blocks.get(target)
      // Without height the whole page is covered: it comes back as it was.
      if (!block || !boundingClientRect.height) continue
      block.near = isIntersecting
      if (isIntersecting) void this.#draw(target as HTMLElement, block)
      else this.#takeOut(target as HTMLElement, block, boundingClientRect.height)
    }
  }

  async #draw(place: HTMLElement, block: Block): Promise<void> {
    if (block.drawn.size) return
    const { rows } = block
    const elements = await this.manner.draw(rows)
    if (block.rows !== rows) return this.#draw(place, block)
    if (block.near && !block.drawn.size) this.#fill(place, block, elements)
  }

  #fill(place: HTMLElement, block: Block, elements: readonly HTMLElement[]): void {
    place.className = ''
    place.style.height = ''
    place.replaceChildren(...elements.map(inPlace))
    block.drawn = new Map(block.rows.map((row, index) => [row, elements[index]!]))
    for (const [row, element] of block.drawn) this.manner.drawn(row, element)
  }

  /** Its room stays, or the list would jump under the user's finger. */
  #takeOut(place: HTMLElement, block: Block, height: number): void {
    if (!block.drawn.size || place.contains(document.activeElement)) return
    place.style.height = `${height}px`
    place.replaceChildren()
    block.drawn = new Map()
  }
}

function inPlace(row: HTMLElement): HTMLElement {
  const place = document.createElement('div')
  place.role = 'listitem'
  place.append(row)
  return place
}

function tapByKey(event: KeyboardEvent): void {
  const row = event.target as HTMLElement
  if (row.parentElement?.role !== 'listitem' || (event.key !== 'Enter' && event.key !== ' ')) return
  event.preventDefault()
  ;(row.querySelector<HTMLElement>('[onclick]') ?? row).click()
}
