import { isSameName } from '../../../kit/texts/isSameName.ts'
import { readList } from '../../../kit/texts/lists.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import type { PophelpInfoRequest } from './lookupRows.ts'

type Lookup = Pick<PophelpInfoRequest, 'field' | 'descriptor'>

/** The column whose value the field takes: the column of the same name, else the one whose number the lookup gives. */
export function valueColumn({ field, descriptor }: Lookup, row: LookupRow): string {
  const columns = Object.keys(row)
  const named = [field, descriptor.FIELD_NAME].map((name) => columns.find((column) => isSameName(column, name))).find(Boolean)
  return named ?? columns[Number(descriptor.DEFAULT_COL) - 1] ?? columns[0] ?? ''
}

export const lookupValue = (lookup: Lookup, row: LookupRow): string => row[valueColumn(lookup, row)] ?? ''

/** The fields that a list depends on: a choice from it doesn't change them. */
export const dependsOn = ({ SQL_INPUT, FILTER_EXPR }: PophelpInfoRequest['descriptor']): Set<string> =>
  new Set([...`${SQL_INPUT} ${FILTER_EXPR}`.matchAll(/:(?:\w+\.)?(\w+)/g)].map(([, name = '']) => name.toLowerCase()))

/** Whether several values may be chosen, which a field holds joined by ",". */
export const takesSeveral = ({ MULTI_OPT }: PophelpInfoRequest['descriptor']): boolean => Number.parseInt(MULTI_OPT, 10) > 0

/** Whether a field holds several values, joined by ",". */
export const holdsSeveral = (column: { format: string; multiValue: string }, lookup?: PophelpInfoRequest['descriptor']): boolean =>
  column.format === '[multiInput]' || column.multiValue !== '' || (lookup !== undefined && takesSeveral(lookup))

/** The columns that the user sees, in their order: those that the lookup names, else all but the names of pictures. */
export function shownColumns({ descriptor }: Lookup, row: LookupRow): string[] {
  const { POPHELP_COLS, THUMB_IMAGE_COL } = descriptor
  const columns = Object.keys(row)
  const named = readList(POPHELP_COLS).flatMap((name) => columns.find((column) => isSameName(column, name)) ?? [])
  return named.length ? named : columns.filter((column) => !isSameName(column, THUMB_IMAGE_COL))
}

/** An amount or a count; a code such as "10-4471" is none. */
export const isFigure = (value: string): boolean => /^-?\d[\d.,]*$/.test(value)
