import { html, nothing, render, type TemplateResult } from 'lit'
import { ifDefined } from 'lit/directives/if-defined.js'
import arrowDown from 'lucide-static/icons/arrow-down.svg?raw'
import arrowUp from 'lucide-static/icons/arrow-up.svg?raw'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import { icon } from '../icon.ts'
import { compareCells } from './compareCells.ts'
import { LongList } from './LongList.ts'

export interface TableColumn {
  name: string
  /** Columns side by side with the same group have its name above them. */
  group?: string
  /** Left out: left. */
  align?: 'left' | 'right'
}

/** A cell that is more than its text. */
export interface TableCell {
  text: string
  /** A tap leads on, so the cell looks like a link. */
  leads?: boolean
  tone?: 'good' | 'warn' | 'bad'
  /** By which style sheets know it. */
  style?: string
  /** Set, the cell has an arrow that says whether the lines below are shown. Lines below a closed one aren't handed in. */
  open?: boolean
}

export interface TableLine {
  cells: readonly (string | TableCell)[]
  /** How many levels of lines stand above it. */
  depth?: number
  /** The line has the sums of those below it. */
  sums?: boolean
}

export interface Table<Line extends TableLine = TableLine> {
  /** Read aloud before it. */
  title: string
  columns: readonly TableColumn[]
  lines: readonly Line[]
  totals?: TableLine
  /** By a tap on the name of a column. Lines in levels keep the order that they come in. */
  sorts?: boolean
}

interface TableManner<Line extends TableLine> {
  /** A cell was tapped. `left` is its middle, in pixels from the left edge of the table. */
  onTap?(line: Line, column: number, left: number): void
  /** The arrow of a line was tapped. */
  onOpen?(line: Line): void
}

export interface DrawnTable<Line extends TableLine> {
  element: HTMLElement
  /** Other lines or columns; the table stays where its user has pushed it. */
  change(table: Table<Line>): void
  /** Lines with these columns in the order that its user has chosen. */
  inOrder(lines: readonly Line[]): readonly Line[]
  /** Marks one cell, or none. */
  mark(line?: Line, column?: number): void
}

/** In letters. */
const longestCode = 12

const asCell = (cell: string | TableCell | undefined): TableCell => (typeof cell === 'object' ? cell : { text: cell ?? '' })

/** A table that scrolls within its card, with its header and first column in sight. Long ones are drawn as their user comes near. */
export function drawTable<Line extends TableLine>(
  table: Table<Line>,
  until: AbortSignal,
  manner: TableManner<Line> = {},
): DrawnTable<Line> {
  const element = Object.assign(document.createElement('div'), { className: 'wideTable', role: 'region' })
  const drawn = Object.assign(document.createElement('table'), { className: 'table' })
  const [head, body, foot] = [drawn.createTHead(), drawn.createTBody(), drawn.createTFoot()]
  element.append(drawn)
  let lines: readonly Line[] = []
  let sorted: { column: number; falls: boolean } | undefined
  let marked: { line: Line; column: number } | undefined
  /** The first one that has more than codes and dates: it gets the room that the others leave. */
  let nameColumn = 0

  const cells = (line: TableLine): TemplateResult[] =>
    table.columns.map(({ align }, place) => {
      const { text, leads, tone = '', style: given = '', open } = asCell(line.cells[place])
      const kind = align === 'right' ? 'amount' : place === nameColumn ? 'name' : ''
      const look = [kind, tone, given].filter(Boolean).join(' ') || nothing
      const isMarked = marked?.line === line && marked.column === place
      const current = ifDefined(isMarked ? 'true' : undefined)
      const inside =
        open !== undefined
          ? html`<button type="button" aria-expanded=${open}>${icon(chevronRight)}<span>${text}</span></button>`
          : leads
            ? html`<button type="button" class="leads"><span>${text}</span></button>`
            : place
              ? text
              : html`<span>${text}</span>`
      const style = ifDefined(line.depth ? `--depth: ${line.depth}` : undefined)
      return place
        ? html`<td class=${look} aria-current=${current}>${inside}</td>`
        : html`<th scope="row" class=${given || nothing} title=${text} style=${style} aria-current=${current}>${inside}</th>`
    })

  const row = (line: Line): HTMLElement => {
    const element = document.createElement('tr')
    element.classList.toggle('group', Boolean(line.sums))
    render(cells(line), element)
    return element
  }
  const list = new LongList<Line>(element, body, row, until)
  // Who has no mouse pushes it by the keys.
  element.tabIndex = 0

  const inOrder = (lines: readonly Line[]): readonly Line[] => {
    if (!sorted || !table.sorts) return lines
    const { column, falls } = sorted
    const text = (line: Line): string => asCell(line.cells[column]).text
    return [...lines].sort((one, other) => (falls ? -1 : 1) * compareCells(text(one), text(other)))
  }
  const sort = (column: number): void => {
    sorted = { column, falls: sorted?.column === column && !sorted.falls }
    show()
  }
  const header = (): TemplateResult => {
    const { columns, sorts } = table
    const groups = columns.reduce<{ name: string; count: number }[]>((all, { group: name = '' }) => {
      const last = all.at(-1)
      if (last && last.name === name && all.length > 1) last.count++
      else all.push({ name, count: 1 })
      return all
    }, [])
    const names = columns.map(({ name, align }, place) => {
      const falls = sorted?.column === place ? sorted.falls : undefined
      const order = falls === undefined ? nothing : falls ? 'descending' : 'ascending'
      const arrow = falls === undefined ? nothing : icon(falls ? arrowDown : arrowUp)
      const inside = sorts ? html`<button type="button" @click=${() => sort(place)}>${name}${arrow}</button>` : name
      // The first column has names, whatever they look like.
      return html`<th scope="col" class=${place && align === 'right' ? 'amount' : nothing} aria-sort=${order}>${inside}</th>`
    })
    const above = groups.some(({ name }) => name)
      ? html`<tr class="groups">${groups.map(({ name, count }) => html`<th scope=${name ? 'colgroup' : nothing} colspan=${count}>${name}</th>`)}</tr>`
      : nothing
    return html`${above}<tr>${names}</tr>`
  }

  function show(stays = false): void {
    // A press on an arrow draws its line anew, and the keys stay there.
    const focused = body.contains(document.activeElement) ? document.activeElement!.closest('tr') : null
    const place = focused ? list.drawn.indexOf(focused) : -1
    element.setAttribute('aria-label', table.title || 'Table')
    lines = table.lines
    const hasNames = (place: number): boolean => lines.some(({ cells }) => asCell(cells[place]).text.length > longestCode)
    nameColumn = table.columns.findIndex(({ align }, place) => (!place || align !== 'right') && hasNames(place))
    drawn.classList.toggle('ofCodes', nameColumn > 0)
    render(header(), head)
    render(table.totals ? html`<tr>${cells(table.totals)}</tr>` : nothing, foot)
    lines = inOrder(lines)
    list.show(lines, stays)
    if (place >= 0) list.elementAt(place)?.querySelector('button')?.focus({ preventScroll: true })
  }

  let unfolded: HTMLElement | null = null
  body.addEventListener('click', ({ target }) => {
    const cell = (target as Element).closest<HTMLTableCellElement>('td, th')
    // A press unfolds a long name, until another one is pressed.
    delete unfolded?.dataset.unfolded
    unfolded = cell
    if (cell) cell.dataset.unfolded = ''
    const line = cell && lines[list.drawn.indexOf(cell.parentElement!)]
    if (!line) return
    if (asCell(line.cells[cell.cellIndex]).open !== undefined) manner.onOpen?.(line)
    else {
      const { left, width } = cell.getBoundingClientRect()
      manner.onTap?.(line, cell.cellIndex, left + width / 2 - element.getBoundingClientRect().left)
    }
  })
  show()

  // Only where there is more to see than fits, a line says that the first column stays.
  const observer = new ResizeObserver(() => element.classList.toggle('pushes', drawn.offsetWidth > element.clientWidth))
  for (const one of [element, drawn]) observer.observe(one)
  until.addEventListener('abort', () => observer.disconnect(), { once: true })

  return {
    element,
    change(next) {
      table = next
      show(true)
    },
    inOrder,
    mark(line, column = 0) {
      const before = marked?.line
      marked = line && { line, column }
      for (const changed of [before, line]) {
        const row = changed && list.drawn[lines.indexOf(changed)]
        if (row) render(cells(changed), row)
      }
    },
  }
}
