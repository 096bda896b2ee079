/*
 * Keeps the full list of row ids but has only one page of them in the table body. The pager, a new
 * list and a row asked for from another page all lead to the same step, which drops the rows that
 * left the page, draws those that came, and tells the pager the range and the count. Each drawn
 * row has its own abort signal, which ends with the row or with the whole table.
 */
import { RecordPager } from '../../core/frame/lists/RecordPager.ts'
import type { PlacedRows } from './PlacedRows.ts'

/** Rows as a table with a page at a time, for windows with a mouse and a keyboard. */
export class RowTable implements Pick<PlacedRows, 'element' | 'show' | 'bringOut' | 'renew'> {
  readonly element = Object.assign(document.createElement('div'), { className: 'rowTable' })
  readonly #body = document.createElement('tbody')
  readonly #pager: RecordPager
  #shown: readonly string[] = []
  #start = 0
  #length = 25
  #drawn = new Map<string, { element: HTMLElement; over: AbortController }>()

  /** `head` are the names of the columns. */
  constructor(
    head: readonly HTMLElement[],
    private readonly draw: (row: string, until: AbortSignal) => HTMLElement,
    message: HTMLElement,
    until: AbortSignal,
  ) {
    const cells = Object.assign(document.createElement('div'), { className: 'cells' })
    const table = cells.appendChild(document.createElement('table'))
    const names = table.createTHead().insertRow()
    names.append(...head)
    table.append(this.#body)
    this.#pager = new RecordPager((start, length) => {
      this.#go(start, length)
      // Another page is read from its top.
      names.scrollIntoView({ block: 'nearest' })
    }, until)
    this.element.append(message, cells, this.#pager.element)
    until.addEventListener('abort', () => this.#end())
  }

  show(rows: readonly string[]): void {
    this.#shown = rows
    // The page is kept while the new list still reaches it: from start 50, a list of 40 rows goes
    // back to 0.
    this.#go(this.#start < rows.length ? this.#start : 0)
  }

  /** Turns to the page of a row. */
  bringOut(row: string): HTMLElement | undefined {
    const place = this.#shown.indexOf(row)
    if (place < 0) return undefined
    // Rounds down to the start of the page: place 60 with 25 a page gives 60 - 10 = 50.
    if (!this.#drawn.has(row)) this.#go(place - (place % this.#length))
    return this.#drawn.get(row)?.element
  }

  renew(rows: readonly string[]): void {
    if (rows.some((row) => this.#drawn.has(row))) this.#go(this.#start)
  }

  #go(start: number, length = this.#length): void {
    this.#start = start
    this.#length = length
    const rows = this.#shown.slice(start, start + length)
    // What stays keeps the focus and what is being typed.
    for (const [row, { element, over }] of this.#drawn) {
      // Must come before the inserting below, which expects that only rows of this page are left
      // in the body.
      if (rows.includes(row)) continue
      over.abort()
      element.remove()
      this.#drawn.delete(row)
    }
    // Walks along the elements already there: one that stands where it belongs is passed over, and
    // others are put in before it.
    let next = this.#body.firstElementChild
    for (const row of rows) {
      const element = this.#drawn.get(row)?.element ?? this.#add(row)
      if (element === next) next = next.nextElementSibling
      else this.#body.insertBefore(element, next)
    }
    this.#pager.onRangeOrRowCountChanged({ start, length, count: this.#shown.length })
  }

  #add(row: string): HTMLElement {
    const over = new AbortController()
    const element = this.draw(row, over.signal)
    this.#drawn.set(row, { element, over })
    return element
  }

  #end(): void {
    for (const { over } of this.#drawn.values()) over.abort()
  }
}
