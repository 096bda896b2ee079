import { html, render } from 'lit'
import maximize from 'lucide-static/icons/maximize-2.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { leaveRoomForKeyboard } from '../../../kit/keyboard.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { waitingRows } from '../../../kit/rows/waitingRows.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { session } from '../../core/session.ts'
import { text as frame } from '../../core/texts.ts'
import { text } from '../texts.ts'
import { LookupSelection, matchWithCSV } from './LookupSelection.ts'
import { lookupValue, takesSeveral } from './lookupColumns.ts'
import { lookupListFace } from './lookupListFace.ts'
import { lookupRows, type PophelpInfoRequest, renewRows } from './lookupRows.ts'
import { MZynPopHelp } from './MZynPopHelp.ts'
import { ZynPopHelpGrid } from './ZynPopHelpGrid.ts'

interface Opening {
  title: string
  /** The present values. A text is that of a field, which may have several, joined by ",". */
  current: string | readonly string[]
  /** The form's row. Of several values with the same code, such as lots, it tells which one the field has. */
  row?: Readonly<Record<string, string>>
  /** The words with which the search begins. */
  search?: string
  /** Ends with the form. */
  until: AbortSignal
}

interface LookupChoice {
  chosen: readonly LookupRow[]
  /** All that could be chosen. */
  among: readonly LookupRow[]
}

type State = { kind: 'loading' } | { kind: 'rows' } | { kind: 'failed'; message: string }

/** Shows the values of a lookup over the page, for one of them to be chosen, or several. Nothing: the user has closed it. */
export const openPopHelp = (lookup: PophelpInfoRequest, opening: Opening): Promise<LookupChoice | undefined> =>
  new Promise((resolve) => new PopHelpSheet(lookup, opening, resolve))

class PopHelpSheet {
  readonly #isGrid = session.page.callerInterface === 'BROWSER'
  readonly #isMultiple: boolean
  readonly #element = Object.assign(document.createElement('div'), { className: 'sheet lookup', role: 'dialog' })
  readonly #closed = new AbortController()
  readonly #list: MZynPopHelp
  readonly #rows: HTMLElement
  readonly #search: HTMLElement
  #state: State = { kind: 'loading' }

  constructor(
    private readonly lookup: PophelpInfoRequest,
    private readonly opening: Opening,
    private readonly resolve: (choice?: LookupChoice) => void,
  ) {
    const { title, current, search, until } = opening
    const face = this.#isGrid ? ZynPopHelpGrid(lookup) : lookupListFace(lookup)
    this.#rows = face.element
    this.#isMultiple = takesSeveral(lookup.descriptor)
    this.#list = new MZynPopHelp(face, { changed: () => this.#draw(), done: () => this.#handOver(), until: this.#closed.signal })
    this.#search = this.#list.buildAutoSearchBox(search)
    this.#element.ariaLabel = title
    // The keyboard of a phone would cover the rows before anybody has seen them.
    this.#element.autofocus = matchMedia('(pointer: coarse)').matches
    face.body.ariaLabel = title
    this.#element.classList.toggle('grid', this.#isGrid)
    this.#draw()
    const close = openPopup(this.#element, { glass: 'bgGlass', dismiss: () => this.#end(), outside: !this.#isMultiple, until })
    const { signal } = this.#closed
    signal.addEventListener('abort', close)
    until.addEventListener('abort', () => this.#end(), { signal })
    leaveRoomForKeyboard(this.#element, signal)
    void this.#load(current)
  }

  async #load(current: Opening['current'], fresh = false): Promise<void> {
    this.#state = { kind: 'loading' }
    this.#draw()
    const answer = await lookupRows(this.lookup, { fresh })
    if (this.#closed.signal.aborted) return
    if (answer.kind !== 'reply') {
      this.#state = { kind: 'failed', message: 'message' in answer ? answer.message : '' }
      this.#draw()
      return
    }
    this.#state = { kind: 'rows' }
    this.#list.show(
      this.#select(answer.reply, (value) => isAmong(current, value)),
      this.#presentRows(answer.reply, current),
    )
    const newer = await renewRows(this.lookup, answer.reply)
    if (newer && !this.#closed.signal.aborted) this.#renew(newer, current)
  }

  #select(rows: readonly LookupRow[], isOwn: (value: string) => boolean): LookupSelection {
    const selection = new LookupSelection(rows, this.#isMultiple)
    const own = rows.filter((row) => isOwn(lookupValue(this.lookup, row)))
    for (const row of this.#isMultiple ? own : mostAlike(own, this.opening.row)) selection.onItemCheck(row)
    return selection
  }

  /** The server's list of this moment in place of the kept one. Rows that were chosen meanwhile stay chosen. */
  #renew(rows: readonly LookupRow[], current: Opening['current']): void {
    const { chosen, rows: before } = this.#list.selection
    const valuesOf = (some: readonly LookupRow[]): Set<string> => new Set(some.map((row) => lookupValue(this.lookup, row)))
    const [own, known] = [valuesOf(chosen), valuesOf(before)]
    const isOwn = (value: string): boolean => own.has(value) || (!known.has(value) && isAmong(current, value))
    const selection = this.#select(rows, isOwn)
    this.#list.show(selection, this.#presentRows(rows, current), true)
  }

  /** They stand at the top, also where nobody can tell which lot of a code the field has. */
  #presentRows = (rows: readonly LookupRow[], current: Opening['current']): LookupRow[] =>
    rows.filter((row) => isAmong(current, lookupValue(this.lookup, row)))

  /** The server may know values that were added after the rows had been kept. */
  #loadAnew = (): void => {
    const { chosen } = this.#list.selection
    const values = chosen.map((row) => lookupValue(this.lookup, row))
    void this.#load(values.length ? values : this.opening.current, true)
  }

  #handOver(): void {
    const { chosen, rows } = this.#list.selection
    this.#end({ chosen, among: rows })
  }

  #end(choice?: LookupChoice): void {
    if (this.#closed.signal.aborted) return
    this.#closed.abort()
    this.resolve(choice)
  }

  #draw(): void {
    const { length } = this.#list.selection.chosen
    render(
      html`<div class="sheet-head">
          <h2>${this.opening.title}</h2>
          ${this.#isGrid ? html`<button class="button" aria-label=${text.wider} @click=${() => this.#element.classList.toggle('whole')}>${icon(maximize)}</button>` : null}
          <button class="button" aria-label=${frame.close} @click=${() => this.#end()}>${icon(x)}</button>
          ${this.#search}
        </div>
        ${this.#list.buildSelectAllRow()}${this.#drawRows()}
        ${
          this.#isMultiple
            ? html`<div class="sheet-foot">
                <button class="button primary doneButtonIcon" @click=${() => this.#handOver()}>${text.done}${length ? ` (${length})` : ''}</button>
              </div>`
            : null
        }`,
      this.#element,
    )
  }

  #drawRows(): Content {
    const state = this.#state
    if (state.kind === 'loading') return skeleton
    if (state.kind === 'failed') return this.#drawEmpty(state.message)
    if (this.#list.shown.length) return this.#rows
    return this.#drawEmpty(this.#list.typed ? fillIn(text.notAmongThem, this.#list.typed) : text.noValues)
  }

  #drawEmpty = (message: string): Content =>
    html`<div class="empty" role="alert">
      <strong>${message}</strong>
      ${this.lookup.rows ? null : html`<button class="button" @click=${this.#loadAnew}>${text.askAgain}</button>`}
    </div>`
}

const isAmong = (current: Opening['current'], value: string): boolean =>
  typeof current === 'string' ? matchWithCSV(current, value) : current.includes(value)

/** The row that has most in common with the form's; none where several have as much. */
function mostAlike(rows: readonly LookupRow[], row: Opening['row'] = {}): readonly LookupRow[] {
  const said = new Set(Object.entries(row).map(([name, value]) => `${name.toLowerCase()} ${value}`))
  const alike = (one: LookupRow): number => Object.entries(one).filter(([name, value]) => said.has(`${name.toLowerCase()} ${value}`)).length
  const most = Math.max(...rows.map(alike))
  const [best, ...others] = rows.filter((one) => alike(one) === most)
  return best && !others.length ? [best] : []
}

const skeleton = html`<div class="rows" role="status" aria-label=${text.valuesOnTheirWay}>${waitingRows(6)}</div>`
