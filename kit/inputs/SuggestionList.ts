import { placeBeside } from '../popups/placeBeside.ts'
import { LongList } from '../rows/LongList.ts'

interface Manner<Row> {
  /** What the list is called when it is read aloud. */
  label: string
  /** What stands in a row. */
  draw(row: Row): Node
  choose(row: Row): void
  /** Enter takes the first row, unless the user has gone on to another. */
  firstIsMeant?: boolean
  until: AbortSignal
}

let lists = 0

/**
 * What fits the text of an input, below it while the user types. The focus stays in the input: arrows move a highlight that readers of
 * the screen follow, Enter takes what it stands on, Escape sends the list away.
 */
export class SuggestionList<Row> {
  readonly #popup = Object.assign(document.createElement('div'), { className: 'zyn-SuggestBoxPopup' })
  readonly #scroller = Object.assign(document.createElement('div'), { className: 'suggestPopupContent' })
  readonly #body = Object.assign(document.createElement('div'), { id: `suggestions_${++lists}`, role: 'listbox' })
  readonly #note = Object.assign(document.createElement('p'), { role: 'status' })
  readonly #list: LongList<Row>
  #rows: readonly Row[] = []
  #led = -1
  #open?: AbortController

  constructor(
    private readonly input: HTMLInputElement,
    private readonly manner: Manner<Row>,
  ) {
    const { label, until } = manner
    this.#list = new LongList(this.#scroller, this.#body, (row, place) => this.#drawRow(row, place), until)
    this.#body.ariaLabel = label
    this.#scroller.append(this.#body)
    this.#popup.append(this.#note, this.#scroller)
    // A press would take the focus from the input, and the phone's keyboard with it.
    this.#popup.addEventListener('mousedown', (event) => event.preventDefault())
    until.addEventListener('abort', () => this.close())
    input.addEventListener('keydown', (event) => this.#onKey(event), { signal: until })
  }

  get isOpen(): boolean {
    return this.#open !== undefined
  }

  /** `note` is what there is to say when no row can be shown. */
  show(rows: readonly Row[], note = ''): void {
    this.#lead(-1)
    this.#rows = rows
    this.#scroller.hidden = !rows.length
    this.#list.show(rows)
    if (!this.#open) this.#place()
    // Readers of the screen tell only what changes in the page.
    this.#note.textContent = note
    this.#note.hidden = !note
    if (this.manner.firstIsMeant && rows.length) this.#lead(0)
  }

  close(): void {
    if (!this.#open) return
    this.#lead(-1)
    this.#open.abort()
    this.#open = undefined
    this.#popup.remove()
    this.input.ariaExpanded = 'false'
  }

  #place(): void {
    this.#open = new AbortController()
    const { signal } = this.#open
    placeBeside(this.#popup, this.input.closest('.field, .search') ?? this.input, signal)
    // Ahead of the popup in which the field may stand: it would close itself, with all that was entered.
    addEventListener('keydown', (event) => this.#onEscape(event), { capture: true, signal })
    this.input.ariaExpanded = 'true'
    this.input.setAttribute('aria-controls', this.#body.id)
  }

  #drawRow(row: Row, place: number): HTMLElement {
    const element = Object.assign(document.createElement('div'), { className: 'row item', role: 'option', id: `${this.#body.id}_${place}` })
    element.ariaSelected = 'false'
    element.append(this.manner.draw(row))
    element.addEventListener('click', () => this.#choose(row))
    return element
  }

  #choose(row: Row): void {
    this.close()
    this.manner.choose(row)
  }

  /** Beyond either end it goes on at the other, by way of the text itself. */
  #lead(place: number): void {
    this.#mark(false)
    const count = this.#rows.length + 1
    this.#led = ((place + 1 + count) % count) - 1
    this.#mark(true)
  }

  #mark(isLed: boolean): void {
    const element = this.#led < 0 ? undefined : this.#list.elementAt(this.#led)
    if (element) element.ariaSelected = String(isLed)
    if (!isLed || !element) this.input.removeAttribute('aria-activedescendant')
    else {
      this.input.setAttribute('aria-activedescendant', element.id)
      element.scrollIntoView({ block: 'nearest' })
    }
  }

  #onEscape(event: KeyboardEvent): void {
    if (event.key !== 'Escape') return
    event.preventDefault()
    this.close()
  }

  #onKey(event: KeyboardEvent): void {
    if (!this.isOpen || event.isComposing) return
    const led = this.#rows[this.#led]
    if (event.key === 'ArrowDown') this.#lead(this.#led + 1)
    else if (event.key === 'ArrowUp') this.#lead(this.#led - 1)
    else if (event.key === 'Enter' && led) this.#choose(led)
    else {
      // The text is taken as it stands.
      if (event.key === 'Enter') this.close()
      return
    }
    event.preventDefault()
    event.stopPropagation()
  }
}
