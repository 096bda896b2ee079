import { columnOf, columnValue } from '../../../kit/texts/columnOf.ts'

export type Row = Readonly<Record<string, unknown>>

/** What is chosen with a row, by what it is found, and what the user reads. */
export interface LookupItem {
  id: string
  value: string
  label: string
}

const text = (value: unknown): string => String(value ?? '')
/** What has no name is called by its code: servers send an empty one, or null. */
const nameFrom = (name: unknown, code: unknown): string => (text(name).trim() ? text(name) : text(code))

/** The column whose values are chosen, for rows whose code is something else. */
export interface Wanted {
  column: string
  /** Where no column is called so: its place, counted from 1. */
  place?: number
  /** People know these values by the names that the rows have for them. */
  isNamed?: boolean
}

export const valueIn = (row: Row, name: string): string => text(columnValue(row, name))

/** Where a row doesn't name them, its first column is its code and the second its name. */
export function readLookupItem(row: Row, wanted?: Wanted): LookupItem {
  const column = wanted && (columnOf(row, wanted.column) ?? Object.keys(row)[(wanted.place ?? 0) - 1])
  if (column !== undefined) return readWanted(row, column, wanted?.isNamed)
  if (!('id' in row)) {
    const [id, given] = Object.values(row)
    const name = nameFrom(given, id)
    return { id: text(id), value: name, label: name }
  }
  const value = nameFrom(row.value, row.id)
  return { id: text(row.id), value, label: nameFrom(row.label, value) }
}

/** A name stands behind the value that it belongs to, or at the beginning of the row. */
function readWanted(row: Row, column: string, isNamed = false): LookupItem {
  const id = text(row[column])
  if (!isNamed) return { id, value: id, label: id }
  if ('id' in row) return { ...readLookupItem(row), id }
  const columns = Object.keys(row)
  const name = nameFrom(row[columns[columns.indexOf(column) + 1] ?? columns[0]!], id)
  return { id, value: name, label: name }
}
