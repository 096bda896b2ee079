import { html, render } from 'lit'
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { checkMark } from '../../../kit/inputs/checkMark.ts'
import { LongList } from '../../../kit/rows/LongList.ts'
import { readWords } from '../../../kit/texts/plainText.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { session } from '../../core/session.ts'
import { text } from '../texts.ts'
import { LookupSelection } from './LookupSelection.ts'
import { matchingRows } from './matchingRows.ts'

/** How the values look: a list for the thumb, a table for the mouse. */
export interface LookupFace {
  /** What scrolls. */
  element: HTMLElement
  /** What the rows are put into. */
  body: HTMLElement
  drawRow(row: LookupRow, words: readonly string[]): HTMLElement
  /** Whether a click chooses the row, or only moves the highlight to it. */
  chooses(click: MouseEvent): boolean
}

interface Manner {
  /** Other rows are chosen, or shown. */
  changed(): void
  /** The choice is made. */
  done(): void
  until: AbortSignal
}

type Key = 'UP' | 'DOWN' | 'ENTER' | 'SPACE'
const keys: Record<string, Key> = { ArrowUp: 'UP', ArrowDown: 'DOWN', Enter: 'ENTER', ' ': 'SPACE' }
/** "Select All" stands before it. */
const firstNumber = 2

/** The values of a lookup, and a search among them. */
export class MZynPopHelp {
  selection = new LookupSelection([], false)
  /** The rows that fit the search. */
  shown: readonly LookupRow[] = []
  readonly #list: LongList<LookupRow>
  readonly #input = document.createElement('input')
  readonly #found = Object.assign(document.createElement('span'), { className: 'found', role: 'status' })
  readonly #all = document.createElement('div')
  /** In the order of the lookup, but what was chosen before stands at the top. */
  #rows: readonly LookupRow[] = []
  #focused = -1

  constructor(
    private readonly face: LookupFace,
    private readonly manner: Manner,
  ) {
    const { element, body } = face
    this.#list = new LongList(element, body, (row, place) => this.#drawRow(row, place), manner.until)
    body.id = 'panelID'
    for (const kind of ['click', 'dblclick'] as const) body.addEventListener(kind, (event) => this.#onClick(event))
  }

  get typed(): string {
    return this.#input.value.trim()
  }

  /** `first`: what the field had when the list was opened. `stays`: newer rows of the same list, in which the user keeps his place. */
  show(selection: LookupSelection, first: readonly LookupRow[], stays = false): void {
    const { rows, isMultiple } = selection
    const top = new Set(first)
    this.selection = selection
    this.#rows = top.size ? [...top, ...rows.filter((row) => !top.has(row))] : rows
    this.face.body.ariaMultiSelectable = String(isMultiple)
    const led = this.#focused
    this.#search(stays)
    if (stays && led >= 0) this.#lead(led)
  }

  buildAutoSearchBox(words = ''): HTMLElement {
    const input = this.#input
    input.value = words
    Object.assign(input, { className: 'searchboxinput findboxinput searchInputTextBox', placeholder: text.search, ariaLabel: text.search })
    Object.assign(input, { inputMode: 'search', enterKeyHint: 'search', autocomplete: 'off', role: 'combobox', ariaExpanded: 'true' })
    input.setAttribute('aria-controls', 'panelID')
    input.addEventListener('input', () => this.#search())
    input.addEventListener('keydown', (event) => this.#onKey(event))
    const box = Object.assign(document.createElement('div'), { className: 'search', role: 'search' })
    box.append(icon(search), input, this.#found)
    return box
  }

  /** Empty where only one value can be chosen, and during a search: "all" would be more than the user sees. */
  buildSelectAllRow = (): HTMLElement => this.#all

  /** Arrows move a highlight, Enter takes the highlighted row, or where several can be chosen hands over the chosen ones. */
  panelNavigation(key: Key): void {
    const { isMultiple } = this.selection
    if (key === 'UP' || key === 'DOWN') this.#lead(this.#focused + (key === 'UP' ? -1 : 1))
    else if (key === 'ENTER' && isMultiple) this.manner.done()
    else if (key === 'ENTER' || isMultiple) this.#choose(Math.max(this.#focused, 0))
  }

  #search(stays = false): void {
    this.shown = matchingRows(this.#rows, this.typed)
    this.#focused = -1
    this.#input.removeAttribute('aria-activedescendant')
    this.#found.textContent = this.typed ? `${this.shown.length} / ${this.#rows.length}` : ''
    this.#list.show(this.shown, stays)
    this.#drawSelectAll()
    this.manner.changed()
  }

  #drawRow(row: LookupRow, place: number): HTMLElement {
    const element = this.face.drawRow(row, readWords(this.typed))
    element.id = `panelID_${place + firstNumber}`
    this.#mark(element, row)
    return element
  }

  #mark(element: HTMLElement, row: LookupRow): void {
    const isChosen = this.selection.selected.has(row)
    element.ariaSelected = String(isChosen)
    element.classList.toggle('selected-feed', isChosen)
  }

  #markAll(): void {
    for (const [place, element] of this.#list.drawn.entries()) this.#mark(element, this.shown[place]!)
    this.#drawSelectAll()
    this.manner.changed()
  }

  #drawSelectAll(): void {
    const { isMultiple, isWhole } = this.selection
    const toggle = (): void => {
      this.selection.toggleSelectAll()
      this.#markAll()
    }
    const row = html`<button class="row short" role="checkbox" aria-checked=${isWhole} @click=${toggle}>
      ${checkMark()}<span class="pophlpLabel popHelpLabel" LabelValue=${isWhole ? 'Select All' : 'Deselect All'}>${text.selectAll}</span>
    </button>`
    render(isMultiple && !this.typed && this.shown.length > 1 ? row : null, this.#all)
  }

  #onClick(event: MouseEvent): void {
    const row = (event.target as Element).closest('[id^="panelID_"]')
    if (!row) return
    const place = Number(row.id.split('_')[1]) - firstNumber
    if (this.face.chooses(event)) this.#choose(place)
    else if (event.type === 'click') this.#lead(place)
  }

  #choose(place: number): void {
    const row = this.shown[place]
    if (!row) return
    this.selection.onItemCheck(row)
    this.#markAll()
    if (!this.selection.isMultiple) this.manner.done()
  }

  #lead(place: number): void {
    const element = this.#list.elementAt(place)
    if (!element) return
    const highlight = `pophelpBackground-${session.device.themeColorName || 'blue'}`
    this.#list.drawn[this.#focused]?.classList.remove(highlight)
    this.#focused = place
    element.classList.add(highlight)
    element.scrollIntoView({ block: 'nearest' })
    this.#input.setAttribute('aria-activedescendant', element.id)
  }

  #onKey(event: KeyboardEvent): void {
    const key = keys[event.key]
    if (!key || event.isComposing) return
    const isMoving = key === 'UP' || key === 'DOWN'
    const isLed = this.#focused >= 0
    // A blank belongs to the search, until the arrow keys have led to a row.
    if (key === 'SPACE' && !(isLed && this.selection.isMultiple)) return
    event.preventDefault()
    // The key that ends typing on a phone closes the keyboard, and chooses no row that the user has not pointed at.
    if (isMoving || isLed || session.page.callerInterface === 'BROWSER') this.panelNavigation(key)
    else this.#input.blur()
  }
}
