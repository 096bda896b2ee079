import { checkMark } from '../../../kit/inputs/checkMark.ts'
import { LongList } from '../../../kit/rows/LongList.ts'
import type { LookupItem } from './readLookupItem.ts'

interface Manner<Item> {
  draw(item: Item): Node
  isChosen(item: Item): boolean
  tap(item: Item): void
}

/** As many as a sheet shows: each row has markup to clean. */
const rowsAtFirst = 12
let lists = 0

/** Rows to choose from, however many there are. Keys move a highlight among them while the focus stays in the search box. */
export class PophelpRows<Item extends LookupItem> {
  readonly element = Object.assign(document.createElement('div'), { className: 'rows' })
  readonly id = `pophelp_${++lists}`
  readonly #body = Object.assign(document.createElement('div'), { className: 'list', role: 'listbox', id: this.id })
  readonly #list: LongList<Item>
  #items: readonly Item[] = []
  #led = -1

  constructor(private readonly manner: Manner<Item>) {
    this.element.append(this.#body)
    const { signal } = new AbortController()
    this.#list = new LongList(this.element, this.#body, (item, place) => this.#drawRow(item, place), signal, rowsAtFirst)
  }

  /** The row that the highlight stands on. */
  get led(): Item | undefined {
    return this.#items[this.#led]
  }

  show(items: readonly Item[], isMultiple: boolean): void {
    this.#items = items
    this.#led = -1
    this.#body.ariaMultiSelectable = String(isMultiple)
    this.#list.show(items)
  }

  /** Other rows are chosen. */
  mark(): void {
    for (const [place, row] of this.#list.drawn.entries()) row.ariaSelected = String(this.manner.isChosen(this.#items[place]!))
  }

  /** One row up or down; what it gives back is for readers of the screen. */
  lead(step: number): string | undefined {
    const row = this.#list.elementAt(this.#led + step)
    if (!row) return this.#list.drawn[this.#led]?.id
    this.#list.drawn[this.#led]?.classList.remove('led')
    this.#led += step
    row.classList.add('led')
    row.scrollIntoView({ block: 'nearest' })
    return row.id
  }

  #drawRow(item: Item, place: number): HTMLElement {
    const row = Object.assign(document.createElement('div'), { className: 'row', role: 'option', id: `${this.id}_${place}` })
    row.append(this.manner.draw(item), checkMark())
    row.ariaSelected = String(this.manner.isChosen(item))
    row.addEventListener('click', () => this.manner.tap(item))
    return row
  }
}
