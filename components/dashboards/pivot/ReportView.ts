/*
 * Draws a report into one lasting element, as a table or as a chart. `show` works the rows out,
 * then a drawing of the same kind is changed in place, and one of the other kind is replaced.
 * Opening groups and choosing cells alter `opened` and `selected`, after which the owner hears
 * `changed` and can read the getters again. `show` has to come before the methods that open
 * groups, as these need its `pivot`.
 */
import { type DrawnChart, drawChart } from '../../../kit/charts/charts.ts'
import { type DrawnTable, drawTable, type Table } from '../../../kit/rows/dataTable.ts'
import type { Row } from '../data/componentRows.ts'
import type { DrillDownRequest } from '../data/DrillDownRequest.ts'
import type { PivotReport } from './PivotReport.ts'
import { pivotChart } from './pivotChart.ts'
import { type PivotLine, type PivotTable, pivotTable } from './pivotTable.ts'

interface ViewManner {
  /** There is a report behind each line. */
  leads?: boolean
  /**
   * The row comes only with a table line that has one; a chart gives none.
   */
  onTap?(meaning: DrillDownRequest | undefined, row: Row | undefined): void
}

/** A report as its user sees it: a table whose groups open and close, or a chart. */
export class ReportView {
  readonly element = document.createElement('div')
  private readonly note = Object.assign(document.createElement('p'), { className: 'note' })
  /**
   * At most one drawing at a time; which key it has tells the kind.
   */
  private drawn?: { table: DrawnTable<PivotLine> } | { chart: DrawnChart }
  private pivot?: PivotTable
  /**
   * Keys of open groups. They outlast `show`, so new rows or another arrangement leave a group
   * open whose key is still there.
   */
  private opened = new Set<string>()
  private title = ''
  private charted!: ReturnType<typeof pivotChart>
  private selected?: { line: PivotLine; column: number }
  /** What a grid shows now; a chart has none. */
  table?: Table<PivotLine>
  /** The same with all columns, also those for which the screen has no room. */
  whole?: () => Table<PivotLine>

  /** `changed` hears what the user has opened or chosen. */
  constructor(
    private readonly until: AbortSignal,
    private readonly changed: () => void,
    private readonly manner: ViewManner = {},
  ) {}

  show(report: PivotReport, rows: readonly Row[], title: string): void {
    this.title = title
    // Built when called, with the groups that are open then. A drawn table puts the lines into the
    // order its user has sorted them in.
    this.whole = () => {
      const all = pivotTable(report, rows, false, Number.POSITIVE_INFINITY).table(title, this.opened)
      return this.drawn && 'table' in this.drawn ? { ...all, lines: this.drawn.table.inOrder(all.lines) } : all
    }
    if (report.viewType === 'charts') this.showChart(report, rows)
    else {
      this.pivot = pivotTable(report, rows, this.manner.leads)
      // The chosen line and column belong to the former pivot.
      this.selected = undefined
      this.draw()
    }
  }

  /**
   * To be asked before `expandedAll`, which needs a pivot and would be true for a table without
   * groups.
   */
  get hasLevels(): boolean {
    return this.table !== undefined && this.pivot!.groupsAt().length > 0
  }

  get expandedAll(): boolean {
    return this.pivot!.groupsAt().every((key) => this.opened.has(key))
  }

  /** Whether the level of the chosen cell is open; nothing where there is no such cell, or nothing below it. */
  get expanded(): boolean | undefined {
    const groups = this.levelOfChosen()
    return groups.length ? groups.every((key) => this.opened.has(key)) : undefined
  }

  expandAll(opens: boolean): void {
    this.opened = new Set(opens ? this.pivot!.groupsAt() : [])
    this.draw()
  }

  /** All groups of the level on which the chosen cell stands. */
  expand(opens: boolean): void {
    for (const key of this.levelOfChosen())
      if (opens) this.opened.add(key)
      else this.opened.delete(key)
    this.draw()
  }

  /**
   * The level is counted from 0: a group whose path has two parts is on level 1, and all groups
   * there are returned.
   */
  private levelOfChosen(): string[] {
    const group = this.selected?.line.group
    return group ? this.pivot!.groupsAt(group.path.length - 1) : []
  }

  private draw(): void {
    const { pivot, opened, title } = this
    const table = pivot!.table(title, opened)
    this.table = table
    if (this.drawn && 'table' in this.drawn) this.drawn.table.change(table)
    else {
      const drawn = drawTable(table, this.until, {
        onOpen: (line) => this.toggle(line),
        onTap: (line, column) => this.choose(line, column),
      })
      this.drawn = { table: drawn }
      this.element.replaceChildren(this.note, drawn.element)
    }
    // The redrawn table has lines of its own, so the chosen one is found again by its group's key,
    // or by the very same row. If its group was closed above it, the choice is gone.
    const { selected } = this
    const line =
      selected && table.lines.find(({ group, row }) => (group ? group.key === selected.line.group?.key : row === selected.line.row))
    this.selected = line && { line, column: selected.column }
    if ('table' in this.drawn) this.drawn.table.mark(line, selected?.column)
    this.note.hidden = !pivot!.missing
    this.note.textContent = `${pivot!.missing} more columns have no room here.`
    this.changed()
  }

  private toggle({ group }: PivotLine): void {
    if (!group) return
    // `delete` says whether the key was there: an open group is closed by it, a closed one is
    // added.
    if (!this.opened.delete(group.key)) this.opened.add(group.key)
    this.draw()
  }

  private choose(line: PivotLine, column: number): void {
    this.selected = { line, column }
    if (this.drawn && 'table' in this.drawn) this.drawn.table.mark(line, column)
    this.manner.onTap?.(this.pivot!.meaningOf(line, column), line.row)
    this.changed()
  }

  private showChart(report: PivotReport, rows: readonly Row[]): void {
    // Kept in a field, because the tap handler below is made once and has to ask the chart shown
    // at that moment, not the first one.
    this.charted = pivotChart(report, rows, this.title, this.manner.leads)
    this.table = undefined
    if (this.drawn && 'chart' in this.drawn) this.drawn.chart.change(this.charted.chart)
    else {
      const { onTap } = this.manner
      // Takes away a former table and its note before the chart is drawn into the element.
      this.element.replaceChildren()
      const drawn = drawChart(
        this.element,
        this.charted.chart,
        this.until,
        onTap && ((point) => onTap(this.charted.meaningOf(point), undefined)),
      )
      this.drawn = { chart: drawn }
    }
    this.changed()
  }
}
