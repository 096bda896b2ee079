import { titleFields } from '../objects/titles/feedTitles.ts'
import type { Descriptor } from './Descriptor.ts'
import type { Columns } from './describeFields.ts'
import { kindOf } from './kinds.ts'
import { isNumber } from './values/numberText.ts'

/** A value as it is read: the words of an option, a number with its thousands apart. */
export function wordsFor(field: Descriptor, value: string): string {
  const { words } = kindOf(field)
  return value.trim() && words ? words(value, field) : value.trim()
}

/** The values that a field holds, one by one: a field with several joins them in one text. */
export const valuesIn = (field: Descriptor, value: string): readonly string[] => kindOf(field).valuesIn?.(value) ?? [value.trim()]

/** The same in titles, keys and headings: there a number is often a code, such as a year, and stays as it is unless it has options. */
export const titleWords = (field: Descriptor | undefined, value: string): string =>
  !field || (isNumber(field) && !field.options) ? value.trim() : wordsFor(field, value)

/** A row as the template of its title reads it. */
export function inWords<Row extends Readonly<Record<string, string>>>(row: Row, template: string, columns: Columns): Row {
  const said = titleFields(template).flatMap((name) => (row[name] ? [[name, titleWords(columns.get(name), row[name])]] : []))
  return said.length ? { ...row, ...Object.fromEntries(said) } : row
}
