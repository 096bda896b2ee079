import { holds, readExpression } from '../../../kit/texts/expression.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { recordsFor } from '../businessData.ts'
import type { Column } from '../businessObject.ts'
import type { Row } from '../records/recipes.ts'
import type { Visitor } from '../visitors.ts'

/** The columns of its own row on which it depends what a column can take. */
export const boundNames = ({ choices = '' }: Column): string[] => [
  ...new Set([...choices.matchAll(/\brow\.(\w+)/g)].map(([, name]) => name!)),
]

/** Whether a record can be chosen in a column of this row. */
export function canChoose(column: Column, row: Row): (record: Row) => boolean {
  if (!column.choices) return () => true
  const condition = readExpression(column.choices)
  const bound = Object.fromEntries(boundNames(column).map((name) => [`row.${name}`, row[name] ?? '']))
  return (record) => holds(condition, { ...record, ...bound })
}

const holdsSeveral = ({ format = '', multiValue, lookup }: Column): boolean =>
  format.includes('[multiInput]') || Boolean(multiValue) || Boolean(Number(lookup?.MULTI_OPT))

const valuesOf = (column: Column, value: string): string[] => (holdsSeveral(column) ? readList(value) : [value])

/** A value as people read it. */
export const inWords = (column: Column, value = ''): string =>
  valuesOf(column, value)
    .map((one) => column.options?.[one] ?? one)
    .join(', ')

/** Those of its values that a column can't take. */
export function wrongChoices(visitor: Visitor, column: Column, row: Row): string[] {
  const { name, object, options, format = '' } = column
  const value = row[name] ?? ''
  if (!value.trim()) return []
  // The options of tags are only their kinds.
  if (options && !/textwithclass|insignia/.test(format)) return valuesOf(column, value).filter((one) => !Object.hasOwn(options, one))
  if (!object) return []
  const [records, fits] = [recordsFor(visitor, object), canChoose(column, row)]
  return valuesOf(column, value).filter((one) => {
    const record = records.find(one)
    return !record || !fits(record)
  })
}

/** A row without what can't be chosen any more, now that another value in it has changed. */
export function dropLostChoices(visitor: Visitor, columns: Column[], row: Row): Row {
  const kept = columns.flatMap((column) => {
    const lost = column.choices ? wrongChoices(visitor, column, row) : []
    const rest = (): string[] => valuesOf(column, row[column.name]!).filter((one) => !lost.includes(one))
    return lost.length ? [[column.name, rest().join(',')]] : []
  })
  return { ...row, ...Object.fromEntries(kept) }
}
