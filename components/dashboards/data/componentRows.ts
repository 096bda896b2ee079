export type Row = Readonly<Record<string, unknown>>

/** What a dashboard hands to a widget of rows. */
export interface ComponentData {
  title?: string
  data?: unknown
  reportName?: string
  /** What it says about its report, as `ownReport` reads it. */
  viewType?: unknown
  type?: unknown
  slice?: unknown
  columnsList?: unknown
  column_group?: unknown
  /** The markup of a row, where the server says how one looks. */
  template?: string
  /** The report behind a cell, bar or row. */
  linkMetadata?: string
}

/** A value as people read it. */
export const textOf = (value: unknown): string => String(value ?? '').trim()

/** What stands in the place of a missing one. */
export const blank = '(blank)'

/** What may come alone or several at once. */
export const listOf = <One>(given: One | One[] | undefined): One[] => (Array.isArray(given) ? given : given ? [given] : [])

/** The rows themselves, or an object that has them as its "data". */
export function rowsIn(data: unknown): Row[] {
  if (Array.isArray(data)) return data.filter((row) => row instanceof Object)
  return data instanceof Object && 'data' in data ? rowsIn(data.data) : []
}

/** The names of all columns that can be shown: a row may lack some that others have. */
export const columnsOf = (rows: readonly Row[]): string[] =>
  [...new Set(rows.flatMap((row) => Object.keys(row)))].filter((id) => !rows.some(({ [id]: value }) => value instanceof Object))
