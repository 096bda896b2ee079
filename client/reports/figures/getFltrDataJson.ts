import type { FigureRow } from '../../../wire/figures/componentData.ts'

interface ShownGroup {
  /** All values of the column, in their order. */
  names: readonly string[]
  shown: string
  rows: readonly FigureRow[]
}

/** The rows with one value in a column: the one that was chosen, else that of the first row. */
export function getFltrDataJson(rows: readonly FigureRow[], column: string, chosen = ''): ShownGroup {
  const names = [...new Set(rows.map((row) => row[column] ?? ''))]
  const shown = names.includes(chosen) && chosen ? chosen : (names[0] ?? '')
  return { names, shown, rows: rows.filter((row) => (row[column] ?? '') === shown) }
}
