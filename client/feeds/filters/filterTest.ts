import { readWords } from '../../../kit/texts/plainText.ts'
import { type Condition, type FilterExpression, fieldOf, readFilterExpression, rowTest } from '../../../wire/search/filterExpression.ts'
import type { QuickFilter } from '../../../wire/search/tagging.ts'
import { shortDate } from '../../fields/values/dateText.ts'
import type { Column, FilteredRow } from './columns.ts'

type Test = (row: FilteredRow) => boolean

/** The rows that a filter lets through with what is chosen in it; nothing where it can't be read, or asks for a field that is gone. */
export function filterTest(filter: QuickFilter, chosen: readonly string[], columns: readonly Column[]): Test | undefined {
  const kinds = new Map(columns.map(({ name, kind }) => [name, kind]))
  // Where the layout hasn't come, a value can still be looked for among others.
  const known = (field: string) => kinds.get(field) ?? (columns.length || filter.type === 'E' ? undefined : 'text')
  // What is chosen from a column's own values is one of them, and no other that looks like it.
  const isChosen = filter.type === 'C' && filter.gui !== 'T'
  const kindOf = (field: string) => (isChosen && known(field) === 'text' ? 'code' : known(field))
  const expression = filter.type === 'E' ? readFilterExpression(filter.expression) : columnExpression(filter, chosen, kindOf(filter.column))
  const holds = expression && rowTest(expression, kindOf, shortDate().pattern)
  if (!holds) return undefined
  const fields = [...new Set(expression.flat().map(fieldOf))]
  return ({ value }) => holds(Object.fromEntries(fields.map((field) => [field, value(field)])))
}

/** One of the values; a typed text is looked for word by word, as "Find" does. */
function columnExpression({ column, gui }: QuickFilter, chosen: readonly string[], kind = ''): FilterExpression {
  if (gui !== 'T' || !['text', 'code'].includes(kind)) return [[{ column, operator: 'IN', values: chosen }]]
  const toCondition = (word: string): Condition => ({ column, operator: 'CONTAINS', values: [word] })
  return [readWords(chosen.join(' ')).map(toCondition)]
}
