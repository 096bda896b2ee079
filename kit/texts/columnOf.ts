import { isSameName } from './isSameName.ts'

/** The name that a row itself has for a column, in whichever case others write it; nothing where it has no such column. */
export const columnOf = (row: Readonly<Record<string, unknown>>, name: string): string | undefined =>
  Object.hasOwn(row, name) ? name : Object.keys(row).find((column) => isSameName(column, name))

/** What stands in it. */
export function columnValue<Value>(row: Readonly<Record<string, Value>>, name: string): Value | undefined {
  const column = columnOf(row, name)
  return column === undefined ? undefined : row[column]
}
