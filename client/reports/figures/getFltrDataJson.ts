import type { FigureRow } from '../../../wire/figures/componentData.ts'

export interface ShownGroup {
  /** All values of the column, in their order; empty where the rows have no groups. */
  names: readonly string[]
  shown: string
  rows: readonly FigureRow[]
}

/** The rows with one value in a column: the one that was chosen, else that of the first row. Without a column all of them. */
export function getFltrDataJson(rows: readonly FigureRow[], column: string, chosen?: string): ShownGroup {
  if (!column) return { names: [], shown: '', rows }
  const names = [...new Set(rows.map((row) => row[column] ?? ''))]
  const shown = names.find((name) => name === chosen) ?? names[0] ?? ''
  return { names, shown, rows: rows.filter((row) => (row[column] ?? '') === shown) }
}
