/*
 * Lays a report out as a plain list with one line for each row, in the same `PivotTable` form that
 * a grouped table has. The fields come first as names, then as measures, and a field's place in
 * that order ties together its cells, decimals, alignment and total. How a column is written
 * depends on what all its filled cells hold, so every column is looked through before the first
 * line is made.
 */
import type { TableColumn } from '../../../kit/rows/dataTable.ts'
import { readFigure } from '../../../kit/texts/readFigure.ts'
import { writeFigure } from '../../../kit/texts/writeFigure.ts'
import { blank, columnsOf, type Row, textOf } from '../data/componentRows.ts'
import { captionOf, nameOfMeasure, type PivotReport, type ReportField } from './PivotReport.ts'
import type { PivotLine, PivotTable } from './pivotTable.ts'
import { decimalsOf, totalOf } from './sums.ts'

/** "1250.5", but neither "007" nor "56.156742". */
const isAmount = (text: string): boolean => /^[-+]?(?!0\d)[\d,]+(\.\d{1,2})?$/.test(text)

/** One line a row. A report that names no field shows all of them. */
export function flatTable({ slice }: PivotReport, rows: readonly Row[], leads: boolean): PivotTable {
  const { measures, showGrandTotals } = slice
  const named = [...slice.rows, ...slice.columns]
  const names = named.length || measures.length ? named : columnsOf(rows).map((id): ReportField => ({ id, value: captionOf(id) }))
  const fields = [...names, ...measures]
  // Empty cells don't count against a column, but one that is empty throughout passes no test.
  const holdsOnly = (test: (text: string) => boolean, { id }: ReportField): boolean =>
    rows.some((row) => textOf(row[id])) && rows.every((row) => !textOf(row[id]) || test(textOf(row[id])))
  const holdsFigures = (field: ReportField): boolean => holdsOnly((text) => readFigure(text) !== undefined, field)
  // Without any, codes, years and positions stay as they are.
  const isFigure = fields.map((field, place) => place >= names.length || holdsOnly(isAmount, field))
  // `undefined` leaves the text as it came. A measure always gets decimals, a name only if its
  // cells are amounts and the second number of `own` isn't 0.
  const decimals = fields.map(({ id }, place) => {
    const own = decimalsOf(rows, { id })
    return place >= names.length || (isFigure[place] && own[1]) ? own : undefined
  })

  const write = (row: Row, { id }: ReportField, place: number): string => {
    // A figure of 0 has to be written, too, hence the comparison with `undefined`. A measure such
    // as "n/a" falls back to its text.
    const [own, figure] = [decimals[place], readFigure(row[id])]
    return own && figure !== undefined ? writeFigure(figure, ...own) : textOf(row[id])
  }
  const lines = rows.map((row): PivotLine => {
    const cells = fields.map((field, place) => write(row, field, place))
    // The first cell carries the lead, and an empty one shows the blank sign so that there is
    // something to tap.
    return { row, cells: leads ? [{ text: cells[0] || blank, leads }, ...cells.slice(1)] : cells }
  })
  const totals = measures.map((field) => {
    const total = totalOf(rows, field)
    // The cells took their decimals from the column alone; the total passes the whole field, as a
    // count needs other decimals than the amounts it counts.
    return total === undefined ? '' : writeFigure(total, ...decimalsOf(rows, field))
  })
  const columns = fields.map(
    (field, place): TableColumn => ({
      name: place >= names.length ? nameOfMeasure(field) : field.value,
      align: place >= names.length || holdsFigures(field) ? 'right' : 'left',
    }),
  )
  return {
    // The label takes the cell of the first name, so a list without names has no total line. Two
    // names and one measure give "Grand Total", "" and the sum.
    table: (title) => ({
      title,
      lines,
      columns,
      sorts: true,
      totals:
        showGrandTotals && names.length && totals.length
          ? { cells: ['Grand Total', ...names.slice(1).map(() => ''), ...totals] }
          : undefined,
    }),
    groupsAt: () => [],
    // Several lines may have the same amount, so a tapped figure stands for its line.
    meaningOf({ row }, place) {
      const field = fields[isFigure[place] ? 0 : place]
      return row && field && { column: field.id, value: textOf(row[field.id]) }
    },
    missing: 0,
  }
}
