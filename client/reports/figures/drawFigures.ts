import type { ChartPoint } from '../../../kit/charts/Chart.ts'
import { drawChart } from '../../../kit/charts/charts.ts'
import { drawTable, type Table } from '../../../kit/rows/dataTable.ts'
import type { FigureRow } from '../../../wire/figures/componentData.ts'
import type { ReportComponent } from '../../../wire/figures/reportMetadata.ts'
import { drawFailure } from '../../core/frame/lists/drawEmpty.ts'
import { showNumber } from '../../fields/values/numberText.ts'
import { text } from '../texts.ts'
import { chartOf } from './chartOf.ts'
import { createCardView } from './createCardView.ts'
import { parametersOf } from './parametersOf.ts'
import { creatFlxTbl } from './tableOf.ts'
import type { ZynDashBoardPage } from './ZynDashBoardPage.ts'

/** What its user has touched. */
export interface Touched {
  row: FigureRow
  /** By what its user knows the row. */
  name: string
  /** By what the report behind it knows what was touched: the name below a point, or what stands in a cell. */
  value: string
  /** What is read there, and in which column; a card has told all of itself. */
  figure?: { text: string; column: string }
  /** From the left edge of the page's cards, in pixels. */
  left: number
}

interface Drawing {
  report: ZynDashBoardPage
  component: ReportComponent
  rows: readonly FigureRow[]
  id: string
  /** From the left edge of the page's cards, in pixels. */
  leftOf(element: Element): number
  /** `isLead`: what leads on was touched, not just any cell of a table. Nothing where nothing leads on. */
  touched?(what: Touched, isLead: boolean): void
  until: AbortSignal
}

export interface DrawnFigures {
  /** Takes the mark from whatever was touched. */
  unmark?(): void
  /** A table as it stands, for a spreadsheet. */
  sheet?(): Table
  /** Tries again where what draws them hasn't come. */
  complete?(): void
}

/** Puts figures into their place. */
type Draw = (place: HTMLElement, drawing: Drawing) => DrawnFigures

const chart: Draw = (place, { component, rows, leftOf, touched, until }) => {
  const shown = chartOf(component, rows)
  const tapped = (point: ChartPoint): void => {
    drawn.mark(point)
    const value = shown.categories[point.category] ?? ''
    const figure = { text: showNumber(String(point.value ?? '-'), 0), column: shown.series[point.series]?.name ?? '' }
    touched?.({ row: rows[point.category] ?? {}, name: value, value, figure, left: leftOf(place) + point.left }, true)
  }
  const drawn = drawChart(place, shown, until, touched && tapped, (again) => drawFailure(text.notLoaded, again))
  return { unmark: () => drawn.mark(), complete: drawn.complete }
}

const table: Draw = (place, { component, rows, leftOf, touched, until }) => {
  const shown = creatFlxTbl(component, rows, Boolean(component.drilldown || component.object))
  const drawn = drawTable(shown, until, {
    onTap: (line, column, left) => {
      const { row, cells, sums } = line
      if (!touched || sums) return
      drawn.mark(line, column)
      const value = cells[column]!.text
      const figure = { text: value, column: shown.columns[column]?.name ?? '' }
      touched({ row, name: cells[0]!.text, value, figure, left: leftOf(drawn.element) + left }, column === 0)
    },
  })
  drawn.element.classList.add('FlexTable')
  place.append(drawn.element)
  return { unmark: () => drawn.mark(), sheet: () => ({ ...shown, lines: drawn.inOrder(shown.lines) }) }
}

const noLayout = { markup: '', orientation: '', kind: '', width: '', height: '' }

const card: Draw = (place, { report, component, rows, id, leftOf, touched }) => {
  const { layout = noLayout } = component
  const tapped = (row: FigureRow, element: HTMLElement): void =>
    touched?.({ row, name: Object.values(row)[0] ?? '', value: '', left: leftOf(element) + element.clientWidth / 2 }, true)
  const cards = createCardView(layout, rows, { parentId: id, parameters: parametersOf(report), tapped: touched && tapped })
  Object.assign(cards.style, { width: layout.width, height: layout.height })
  place.append(cards)
  return {}
}

export const drawFigures = { chart, table, card }
