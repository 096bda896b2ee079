import type { FeedRecord } from './FeedRecord.ts'
import { TabStop } from './TabStop.ts'

interface Manner {
  draw(rows: readonly FeedRecord[]): Promise<HTMLElement[]>
  /** The row stands in the page: for the first time, or again. */
  drawn(row: FeedRecord, element: HTMLElement): void
  /** The user wants this row beside those that he has chosen, or no more. */
  added(row: FeedRecord): void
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

/** The height of most rows. */
const rowHeight = 73
/** How many rows a key moves on. */
const steps: Record<string, number> = { ArrowDown: 1, ArrowUp: -1, PageDown: 10, PageUp: -10, Home: -Infinity, End: Infinity }

/** Thousands of rows, of which the page holds those near the screen. */
export class FeedList {
  /** Filled here: pages put it in as it is. */
  readonly element = document.createElement('div')
  readonly #end = document.createElement('div')
  /** Without a root there would be no margin where the client stands in a frame of another page. */
  readonly #sight = new IntersectionObserver((changes) => this.#follow(changes), { root: document, rootMargin: '100% 0px' })
  readonly #tabStop = new TabStop<FeedRecord>(this.element, () => this.#firstInSight())
  /** About a window full. */
  readonly #blockLength = Math.max(Math.ceil(innerHeight / rowHeight), 10)
  #blocks = new Map<HTMLElement, Block>()

  constructor(private readonly manner: Manner) {
    Object.assign(this.element, { className: 'list', role: 'grid', ariaMultiSelectable: 'true' })
    this.element.append(this.#end)
    this.element.addEventListener('keydown', (event) => this.#onKey(event))
    this.element.addEventListener('focusin', ({ target }) => {
      const [row, element] = this.#rowAt(target as Node) ?? []
      if (row && element) this.#tabStop.moveTo(row, element)
    })
    manner.until.addEventListener('abort', () => this.#sight.disconnect())
  }

  /** Shows these rows in place of all before. Ends once the first of them can be seen. */
  show(rows: readonly FeedRecord[]): Promise<void> {
    this.#sight.disconnect()
    this.#blocks = new Map()
    this.element.replaceChildren(this.#end)
    this.#tabStop.check()
    return this.append(rows)
  }

  async append(rows: readonly FeedRecord[]): Promise<void> {
    const [blocks, blockLength] = [this.#blocks, this.#blockLength]
    const first = rows.slice(0, blockLength)
    const elements = await this.manner.draw(first)
    if (this.#blocks !== blocks) return // other rows have been shown meanwhile
    for (let from = 0; from < rows.length; from += blockLength) this.#add(rows.slice(from, from + blockLength), from ? [] : elements)
    // An observer tells of changes only, and the end of the list may be as near as before.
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
    const cell = place && block && place.children[block.rows.indexOf(row)]
    if (!element || !cell) return
    const hasFocus = cell.contains(document.activeElement)
    cell.replaceChildren(element)
    block.drawn.set(row, element)
    this.#drawn(row, element)
    if (hasFocus) element.focus({ preventScroll: true })
  }

  /** A new row behind this one, or before all; the others stay where the user sees them. */
  async insert(row: FeedRecord, before?: FeedRecord): Promise<void> {
    const blocks = this.#blocks
    const [element] = await this.manner.draw([row])
    if (!element || this.#blocks !== blocks) return // other rows have been shown meanwhile
    const [place, block] = [...blocks].find(([, { rows }]) => !before || rows.includes(before)) ?? []
    if (!place || !block) return this.append([row])
    const at = before ? block.rows.indexOf(before) + 1 : 0
    block.rows = [...block.rows.slice(0, at), row, ...block.rows.slice(at)]
    // Where all others have gone, no scrolling brings it into sight.
    if (!block.drawn.size) return block.near ? this.#draw(place, block) : undefined
    place.insertBefore(inPlace(element), place.children[at] ?? null)
    block.drawn.set(row, element)
    this.#drawn(row, element)
  }

  /** The other rows stay where the user sees them. */
  remove(row: FeedRecord): void {
    const block = [...this.#blocks.values()].find(({ rows }) => rows.includes(row))
    if (!block) return
    block.rows = block.rows.filter((one) => one !== row)
    block.drawn.get(row)?.parentElement?.remove()
    block.drawn.delete(row)
    this.#tabStop.check()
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
      const block = this.#blocks.get(target as HTMLElement)
      // Rows without height are those of a covered page, which comes back as it was.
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
    for (const [row, element] of block.drawn) this.#drawn(row, element)
  }

  #drawn(row: FeedRecord, element: HTMLElement): void {
    this.#tabStop.drawn(row, element)
    this.manner.drawn(row, element)
  }

  /** The room of these rows stays, or the list would jump under the user's finger. */
  #takeOut(place: HTMLElement, block: Block, height: number): void {
    if (!block.drawn.size || place.contains(document.activeElement)) return
    place.style.height = `${height}px`
    place.replaceChildren()
    block.drawn = new Map()
    this.#tabStop.check()
  }

  #onKey(event: KeyboardEvent): void {
    const { key, shiftKey, target } = event
    const [row, element] = this.#rowAt(target as Node) ?? []
    const step = steps[key]
    const isPress = (key === 'Enter' || key === ' ') && target === element
    if (!row || (!step && !isPress)) return
    event.preventDefault()
    if (step) void this.#go(row, step)
    else if (shiftKey) this.manner.added(row)
    else element?.click()
  }

  async #go(from: FeedRecord, step: number): Promise<void> {
    const rows = [...this.#blocks.values()].flatMap((block) => block.rows)
    const row = rows[Math.min(Math.max(rows.indexOf(from) + step, 0), rows.length - 1)]!
    const [place, block] = [...this.#blocks].find(([, { rows }]) => rows.includes(row))!
    // The row may still be far from the screen.
    block.near = true
    await this.#draw(place, block)
    block.drawn.get(row)?.focus()
  }

  #rowAt(node: Node): [FeedRecord, HTMLElement] | undefined {
    for (const { drawn } of this.#blocks.values()) for (const entry of drawn) if (entry[1].contains(node)) return entry
    return undefined
  }

  #firstInSight(): HTMLElement | undefined {
    const drawn = [...this.#blocks.values()].flatMap((block) => [...block.drawn.values()])
    return drawn.find((element) => element.getBoundingClientRect().top >= 0) ?? drawn[0]
  }
}

function inPlace(cell: HTMLElement): HTMLElement {
  const place = document.createElement('div')
  place.role = 'row'
  place.append(cell)
  return place
}
