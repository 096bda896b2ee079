import { readDate } from '../../../kit/texts/dates.ts'
import type { Options } from '../../../wire/details/formMetadata.ts'
import { type ColumnKind, columnKind } from '../../../wire/search/filterExpression.ts'
import type { QuickFilter } from '../../../wire/search/tagging.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import type { Columns } from '../../fields/describeFields.ts'
import { plainField } from '../../fields/layout/LooseForm.ts'
import { shortDate } from '../../fields/values/dateText.ts'
import { valuesIn, wordsFor } from '../../fields/wordsFor.ts'

/** A row of a list, or of a form that stands open. */
export interface FilteredRow {
  /** What one of its fields says. */
  value(field: string): string
}

/** Of a filter; where nobody knows its column, the values are taken as they are. */
export const columnOf = ({ columns }: { columns: Columns }, { column, title }: QuickFilter): Descriptor =>
  columns.get(column) ?? plainField(`Detail1.0.${column}`, title)

/** As what the values of a column are compared: where they can be chosen, by their words. */
export const comparedAs = ({ options, type }: Descriptor): Exclude<ColumnKind, 'code'> => (options ? 'text' : columnKind(type))

/** Without the time of day, unless the format itself has blanks. */
const dayOf = (value: string): string => (shortDate().pattern.includes(' ') ? value : value.trim().split(' ')[0]!)

/** What a value of a column is called, where it can be chosen and where it is. */
export const say = (column: Descriptor, value: string): string => (comparedAs(column) === 'date' ? dayOf(value) : wordsFor(column, value))

/** What comes first among the values of a column. */
function placeOf(column: Descriptor, value: string, words: string): number | string {
  const place = column.options?.findIndex(([, kept]) => kept === value) ?? -1
  if (place >= 0) return place
  const kind = comparedAs(column)
  if (kind === 'date') return readDate(words, shortDate().pattern)?.getTime() ?? words
  return kind === 'number' && value ? Number(value) : words
}

const inOrder = (one: number | string, other: number | string): number =>
  typeof one === 'number' && typeof other === 'number' ? one - other : String(one).localeCompare(String(other))

/** What rows have in a column; of thousands there are few. */
export const writtenIn = (rows: readonly FilteredRow[], column: string): ReadonlySet<string> =>
  new Set(rows.map(({ value }) => value(column).trim()))

/**
 * The answers of a column to choose from, each once, by its words and with one of the values that say so. Those that are chosen stay among
 * them when their rows have gone.
 */
export function valuesOf(written: ReadonlySet<string>, column: Descriptor, chosen: readonly string[]): Options {
  const values = new Map<string, string>()
  for (const value of [...chosen, ...[...written].flatMap((one) => valuesIn(column, one))]) {
    const words = say(column, value)
    if (words && !values.has(words)) values.set(words, value)
  }
  const placed = [...values].map(([words, value]) => ({ words, value, place: placeOf(column, value, words) }))
  return placed.sort((one, other) => inOrder(one.place, other.place)).map(({ words, value }) => [words, value])
}

/** Of values that say the same the first. */
export const distinct = (column: Descriptor, values: readonly string[]): readonly string[] =>
  values.filter((value, index) => values.findIndex((one) => say(column, one) === say(column, value)) === index)
