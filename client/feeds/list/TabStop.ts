/** What else in a row the Tab key would stop at. */
const links = 'a[href], button, input, select, textarea'

const open = (row: HTMLElement | undefined, isOpen: boolean): void => {
  if (!row) return
  for (const one of [row, ...row.querySelectorAll<HTMLElement>(links)]) one.tabIndex = isOpen ? 0 : -1
}

/** A list is one stop of the Tab key: of thousands of rows it finds the one where its user was, with the links in that row. */
export class TabStop<Row> {
  #row?: Row
  #element?: HTMLElement

  /** `first`: the row to begin with, while there is none, or none that is drawn. */
  constructor(
    private readonly list: HTMLElement,
    first: () => HTMLElement | undefined,
  ) {
    list.tabIndex = 0
    list.addEventListener('focus', () => first()?.focus())
  }

  drawn(row: Row, element: HTMLElement): void {
    open(element, false)
    if (row === this.#row) this.moveTo(row, element)
  }

  moveTo(row: Row, element: HTMLElement): void {
    if (element === this.#element) return
    open(this.#element, false)
    open(element, true)
    this.#row = row
    this.#element = element
    this.list.tabIndex = -1
  }

  /** Rows have been taken out of the page: where the stop is among them, the list itself takes its place. */
  check(): void {
    if (this.#element && !this.list.contains(this.#element)) {
      this.#element = undefined
      this.list.tabIndex = 0
    }
  }
}
