import { readDate, writeDate } from '../../../kit/texts/dates.ts'
import { days, recordsFor } from '../businessData.ts'
import type { Column, Form } from '../businessObject.ts'
import type { NamedError } from '../errors.ts'
import { boundNames, wrongChoices } from '../lookups/choices.ts'
import { townMap } from '../maps/townMap.ts'
import type { Visitor } from '../visitors.ts'
import { isMet, messagesOf } from './conditions.ts'
import { linesOf, makerOf, type Row, type Surroundings, sourcesOf } from './recipes.ts'

/** What a new record has in a column. */
export const initialValue = ({ initial = '' }: Column): string => (initial === 'today' ? writeDate(new Date(), days.format) : initial)

/** Whether a column can't be edited and is made of others of its row; with a whole record, also of the rows of further forms. */
function follows(column: Column, record?: Row[][]): boolean {
  if (!column.protect) return false
  return sourcesOf(column).length > 0 || (record !== undefined && linesOf(column) !== undefined)
}

function surroundingsOf(visitor: Visitor, { title, columns }: Form, record: Row[][] = []): Surroundings {
  const lines = (form: number): Row[] => record[form - 1] ?? []
  const records = (object: string) => recordsFor(visitor, object)
  return { place: title, columns, count: 1, days, map: townMap, records, lines, lineCount: (form) => lines(form).length }
}

/** A row with everything that follows from its other values. */
export function derive(visitor: Visitor, form: Form, row: Row, record?: Row[][]): Row {
  const surroundings = surroundingsOf(visitor, form, record)
  const derived = { ...row }
  for (const column of form.columns) if (follows(column, record)) derived[column.name] = makerOf(column, surroundings)(derived, 0, 0)
  return derived
}

/** A new row with its keys, which are made of its number; what was chosen from an offer is the key itself. */
export function numbered(visitor: Visitor, form: Form, row: Row, number: number): Row {
  const keys = form.columns.filter(({ key, name }) => key && name !== form.offers)
  return {
    ...row,
    ...Object.fromEntries(keys.map((column) => [column.name, makerOf(column, surroundingsOf(visitor, form))(row, number, 0)])),
  }
}

/** A row that nobody has filled in yet. */
export const blankRow = (visitor: Visitor, form: Form, given: Row = {}): Row =>
  derive(visitor, form, { ...Object.fromEntries(form.columns.map((column) => [column.name, initialValue(column)])), ...given })

/** What may be done with a column of this row: "1" or "0". */
export const flagsOf = (visitor: Visitor, { columns }: Form, column: Column, row: Row): { protect: string; visible: string } => {
  const { name, key, protect, visible, protectedIf, hiddenIf } = column
  const says = (condition?: string): boolean => condition !== undefined && isMet(condition, visitor, columns, row)
  // A record gets its key when it is booked.
  const isHidden = visible === '0' || (key && !row[name]) || says(hiddenIf)
  return { protect: protect || says(protectedIf) ? '1' : '0', visible: isHidden ? '0' : '1' }
}

/** The columns of which others are made, or on which it depends whether others can be edited and seen. */
export function itemChangeColumns({ columns }: Form): string[] {
  const conditions = columns.flatMap(({ protectedIf, hiddenIf }) => [protectedIf ?? '', hiddenIf ?? '']).join(' ')
  const sources = columns.flatMap((column) => [...(follows(column) ? sourcesOf(column) : []), ...boundNames(column)])
  const leads = ({ name }: Column): boolean => sources.includes(name) || new RegExp(`\\b${name}\\b`).test(conditions)
  return columns.filter((column) => !column.protect && leads(column)).map(({ name }) => name)
}

/** What is wrong with a value by itself. */
function mistakeIn(visitor: Visitor, columns: Column[], column: Column, row: Row): string | undefined {
  const { name, label = name, type, length, options, choices, required, hiddenIf } = column
  const value = row[name] ?? ''
  const isMissed = required === '1' && !(hiddenIf && isMet(hiddenIf, visitor, columns, row))
  if (!value.trim()) return isMissed ? `${label} is missing.` : undefined
  if (type === 'decimal' && !/^-?\d+(\.\d+)?$/.test(value)) return `"${value}" is no number.`
  if (type === 'java.util.Date' && !readDate(value, days.format)) return `"${value}" is no date.`
  if (length && value.length > Number(length)) return `${label} takes ${length} characters.`
  const [wrong] = wrongChoices(visitor, column, row)
  if (wrong === undefined) return undefined
  return choices || options ? `"${wrong}" can't be chosen.` : `There is no ${label.toLowerCase()} "${wrong}".`
}

/** What speaks against a row; of all its columns, or of some. */
export function objectionsTo(visitor: Visitor, { columns }: Form, row: Row, some = columns): NamedError[] {
  const mistakes = some.flatMap((column): NamedError[] => {
    const description = mistakeIn(visitor, columns, column, row)
    return description ? [{ type: 'E', description, field: column.name }] : []
  })
  // Conditions can be read only of values that are right by themselves.
  if (mistakes.length) return mistakes
  return some.flatMap(({ name, protect, refuse, warn }) => {
    // Nobody is led to what he can't change.
    const place = protect ? {} : { field: name }
    return [
      ...messagesOf(refuse, visitor, columns, row).map((description): NamedError => ({ type: 'E', description, ...place })),
      ...messagesOf(warn, visitor, columns, row).map((description): NamedError => ({ type: 'W', description, ...place })),
    ]
  })
}
