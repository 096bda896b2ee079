import { html, render } from 'lit'
import { repeat } from 'lit/directives/repeat.js'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { isChosen } from '../../../wire/records/detailXml.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { createGroupBox, type GroupBox } from '../../fields/layout/ZynGroupBox.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import { text } from '../texts.ts'
import type { FormView } from './formView.ts'
import { PlacedRows } from './PlacedRows.ts'

interface Grouped extends FormView {
  /** "tasting_2": page functions find by it what counts the chosen rows. */
  name: string
  /** What is entered in the rows. */
  entryLabel: string
  /** What a value of these fields is called. The ids of groups and columns have it as it is stored. */
  say(field: string, value: string): string
  /** All rows, also those that are not shown. */
  all(): readonly RecordRow[]
}

interface Group {
  box: GroupBox
  mark: HTMLElement
  /** What the group is split by; while it is open the rows of one column follow. */
  columns: HTMLElement
}

/** Group -> column -> its rows, in their order. What has no group stands under an empty name. */
type Split = Map<string, Map<string, RecordRow[]>>

const rowsIn = (columns?: ReadonlyMap<string, readonly RecordRow[]>): RecordRow[] => [...(columns?.values() ?? [])].flat()

/**
 * The rows of a list in groups, of which one is open at a time; those that belong to none stand below. Within a group the values of
 * another field may be columns: then the rows of one are shown.
 */
export class GroupedRows {
  readonly element = Object.assign(document.createElement('div'), { className: 'list groups' })
  /** The rows of the open group, and those of none. */
  readonly #inside: PlacedRows
  readonly #below: PlacedRows
  readonly #groups = new Map<string, Group>()
  #shown: Split = new Map()
  /** The open group: undefined before the first one, empty while its user has closed them all. */
  #open?: string
  #column = ''

  constructor(
    private readonly grouped: Grouped,
    draw: (row: string, until: AbortSignal) => HTMLElement,
    private readonly until: AbortSignal,
  ) {
    this.#inside = new PlacedRows(draw, until)
    this.#below = new PlacedRows(draw, until)
  }

  /** Where the rows themselves stand. */
  get lists(): readonly HTMLElement[] {
    return [this.#inside.element, this.#below.element]
  }

  show(rows: readonly string[]): void {
    const [ids, all] = [new Set(rows), this.grouped.all()]
    this.#shown = this.#createSubFormGroups(all.filter(({ domID }) => ids.has(domID)))
    // Who looks for something wants to see it, though he has closed all groups.
    if (rows.length < all.length) this.#open ||= undefined
    this.#draw()
  }

  /** The element of a row, whose group opens for it; undefined where the row isn't shown. */
  bringOut(domID: string): HTMLElement | undefined {
    for (const [group, columns] of this.#shown)
      for (const [column, rows] of columns) {
        if (!rows.some((row) => row.domID === domID)) continue
        if (!group) return this.#below.bringOut(domID)
        this.#open = group
        this.#column = column
        this.#draw()
        return this.#inside.bringOut(domID)
      }
    return undefined
  }

  renew(rows: readonly string[]): void {
    this.#inside.renew(rows)
    this.#below.renew(rows)
  }

  /** Other rows may be chosen now. */
  updateSelectionCount(): void {
    const all = this.#createSubFormGroups(this.grouped.all())
    for (const [name, { mark }] of this.#groups) drawCount(mark, rowsIn(all.get(name)))
    if (this.#open) this.#drawColumns(this.#open, all)
  }

  #createSubFormGroups(rows: readonly RecordRow[]): Split {
    const { group, xCol } = this.grouped
    const readValue = ({ fields }: RecordRow, field: string): string => (field && fields.get(field)?.value.trim()) || ''
    const groups: Split = new Map()
    for (const row of rows) {
      const [name, column] = [readValue(row, group), readValue(row, xCol)]
      const columns = groups.get(name) ?? new Map<string, RecordRow[]>()
      const own = columns.get(column) ?? []
      own.push(row)
      groups.set(name, columns.set(column, own))
    }
    return groups
  }

  #draw(): void {
    const names = [...this.#shown.keys()].filter(Boolean)
    // What its user has chosen before is seen at once.
    if (this.#open !== '' && !names.includes(this.#open ?? ''))
      this.#open = names.find((name) => rowsIn(this.#shown.get(name)).some(isChosen)) ?? names[0]
    for (const name of names) this.#need(name).box.toggle(name === this.#open)
    const columns = this.#open ? this.#shown.get(this.#open) : undefined
    if (columns && !columns.has(this.#column))
      this.#column = [...columns].find(([, rows]) => rows.some(isChosen))?.[0] ?? columns.keys().next().value!
    this.#inside.show((columns?.get(this.#column) ?? []).map(({ domID }) => domID))
    // One element for the rows of whichever group is open.
    const place = this.#open && this.#need(this.#open).columns
    if (place && place.nextSibling !== this.#inside.element) place.after(this.#inside.element)
    const others = rowsIn(this.#shown.get(''))
    this.#below.show(others.map(({ domID }) => domID))
    const boxes = repeat(
      names,
      (name) => name,
      (name) => this.#need(name).box.element,
    )
    render(html`${boxes}${others.length ? this.#below.element : null}`, this.element)
    this.updateSelectionCount()
  }

  #need(name: string): Group {
    const known = this.#groups.get(name)
    if (known) return known
    const columns = Object.assign(document.createElement('div'), { className: 'columns' })
    const mark = Object.assign(document.createElement('span'), { className: 'badge chosen' })
    const toggled = (open: boolean): void => {
      this.#open = open ? name : ''
      this.#draw()
      if (open) showBeginning(box.element)
    }
    const box = createGroupBox(this.grouped.say(this.grouped.group, name), columns, false, this.until, { mark, toggled })
    box.element.id = name
    const group = { box, mark, columns }
    this.#groups.set(name, group)
    return group
  }

  #drawColumns(name: string, all: Split): void {
    const { xCol, entryLabel, tiles } = this.grouped
    const columns = xCol ? [...(this.#shown.get(name)?.keys() ?? [])] : []
    // One for each tile that stands beside another.
    const labels = Array.from({ length: Math.max(tiles, 1) }, () => html`<span aria-hidden="true">${entryLabel}</span>`)
    const chips = repeat(
      columns,
      (column) => column,
      (column) => this.#drawColumn(name, column, all.get(name)?.get(column) ?? []),
    )
    render(html`<div class="chips">${chips}</div>${labels}`, this.#need(name).columns)
  }

  #drawColumn(name: string, column: string, rows: readonly RecordRow[]): Content {
    const isShown = column === this.#column
    const id = `${name}_${column}`
    const mark = Object.assign(document.createElement('span'), { className: 'badge chosen', id: `${this.grouped.name}__feedSpan_${id}` })
    drawCount(mark, rows)
    const changeXcolSubForm = (): void => {
      this.#column = column
      this.#draw()
    }
    const style = isShown ? 'selectedsubFormXCols' : 'deselectedsubFormXCols'
    return html`<button id=${id} class="chip ${style}" aria-pressed=${isShown} @click=${changeXcolSubForm}>
      ${this.grouped.say(this.grouped.xCol, column) || text.others}${mark}
    </button>`
  }
}

/** How many of the rows are chosen; nothing where none is. */
function drawCount(mark: HTMLElement, rows: readonly RecordRow[]): void {
  const { length } = rows.filter(isChosen)
  mark.hidden = !length
  mark.textContent = String(length)
  mark.ariaLabel = fillIn(text.chosenCount, length)
}

/** Shows a group from its first row on: a long one above it may have closed, and it has moved up behind its caption. */
function showBeginning(group: HTMLElement): void {
  const [top, caption] = [group, group.firstElementChild!].map((one) => one.getBoundingClientRect().top)
  group.scrollIntoView({ block: caption! > top! + 1 ? 'start' : 'nearest' })
}
