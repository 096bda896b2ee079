import { readDate } from '../../../kit/texts/dates.ts'
import type { FormMetadata, Options } from '../../../wire/details/formMetadata.ts'
import { type ColumnKind, columnKind } from '../../../wire/search/filterExpression.ts'
import { describeFields } from '../../fields/describeFields.ts'
import { shortDate } from '../../fields/values/dateText.ts'
import { findOption } from '../../fields/values/findOption.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'

/** A row of a list, or of a form that stands open. */
export interface FilteredRow {
  /** What one of its fields says. */
  value(field: string): string
}

/** What the fields of rows hold. */
export interface Column {
  name: string
  label: string
  kind: ColumnKind
  /** Words in place of codes. */
  options: Options
}

/** Of the rows of a form, by its layout. */
export const columnsOf = (layout: FormMetadata, details: ObjDetails, form: string): Column[] =>
  describeFields(layout, details, Number(form), '').map(({ name, label, type, options = [] }) => ({
    name,
    label,
    options,
    kind: options.length && columnKind(type) === 'text' ? 'code' : columnKind(type),
  }))

/** Without the time of day, unless the format itself has blanks. */
const dayOf = (value: string): string => (shortDate().pattern.includes(' ') ? value : value.trim().split(' ')[0]!)

export const wordsFor = ({ kind, options }: Column, value: string): string =>
  findOption(options, value)?.[0] ?? (kind === 'date' ? dayOf(value) : value.trim())

/** By which values are told apart and put in order. */
function readValue({ kind, options }: Column, value: string): number | string {
  const place = options.findIndex(([, kept]) => kept === value)
  if (place >= 0) return place
  if (kind === 'date') return readDate(dayOf(value), shortDate().pattern)?.getTime() ?? value
  return kind === 'number' && value ? Number(value) : value
}

const inOrder = (one: number | string, other: number | string): number =>
  typeof one === 'number' && typeof other === 'number' ? one - other : String(one).localeCompare(String(other))

/** What rows have in a column; of thousands there are few. */
export const writtenIn = (rows: readonly FilteredRow[], column: string): ReadonlySet<string> =>
  new Set(rows.map(({ value }) => value(column).trim()))

/** The values of a column to choose from, each once, with their words. Those that are chosen stay among them when their rows have gone. */
export function valuesOf(written: ReadonlySet<string>, column: Column, chosen: readonly string[]): Options {
  const values = new Map<number | string, string>()
  for (const value of [...chosen, ...written]) {
    const known = readValue(column, value)
    if (value && !values.has(known)) values.set(known, value)
  }
  return [...values].sort(([one], [other]) => inOrder(one, other)).map(([, value]) => [wordsFor(column, value), value])
}
