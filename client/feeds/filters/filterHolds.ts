import { plainText, readWords } from '../../../kit/texts/plainText.ts'
import { looksIntoText, readValue } from '../../../rules/conditions.ts'
import {
  type Condition,
  conditionTest,
  type FilterExpression,
  fieldOf,
  readFilterExpression,
  rowTest,
} from '../../../wire/search/filterExpression.ts'
import type { QuickFilter } from '../../../wire/search/tagging.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import type { Columns } from '../../fields/describeFields.ts'
import { plainField } from '../../fields/layout/LooseForm.ts'
import { shortDate } from '../../fields/values/dateText.ts'
import { valuesIn, wordsFor } from '../../fields/wordsFor.ts'
import { comparedAs, type FilteredRow } from './columns.ts'

type ValueTest = (value: string) => boolean

/** The rows that a filter lets through with what is chosen in it; nothing where it can't be read, or asks for a field that is gone. */
export function filterHolds(filter: QuickFilter, chosen: readonly string[], columns: Columns): ((row: FilteredRow) => boolean) | undefined {
  // Where the layout hasn't come, a value can still be looked for among others.
  const columnOf = (name: string): Descriptor | undefined =>
    columns.get(name) ?? (columns.size || filter.type === 'E' ? undefined : plainField(`Detail1.0.${name}`, ''))
  const expression =
    filter.type === 'E' ? readFilterExpression(filter.expression) : columnExpression(filter, chosen, columnOf(filter.column))
  // What is chosen from a column's own values is one of them, and no other that looks like it.
  const isChosen = filter.type === 'C' && filter.gui !== 'T'
  const holds =
    expression &&
    rowTest(expression, (condition) => {
      const column = columnOf(fieldOf(condition))
      return column && valueHolds(column, condition, isChosen)
    })
  return holds && (({ value }) => holds(value))
}

/** One of the values; a typed text is looked for word by word, as "Find" does. */
function columnExpression({ column, gui }: QuickFilter, chosen: readonly string[], described?: Descriptor): FilterExpression {
  if (gui !== 'T' || !described || comparedAs(described) !== 'text') return [[{ column, operator: 'IN', values: chosen }]]
  const toCondition = (word: string): Condition => ({ column, operator: 'CONTAINS', values: [word] })
  return [readWords(chosen.join(' ')).map(toCondition)]
}

const equal: readonly Condition['operator'][] = ['=', '!=', 'IN']

/** Whether a value of a column holds a condition: numbers and days by what they are, everything else by what people read. */
export function valueHolds(column: Descriptor, condition: Pick<Condition, 'operator' | 'values'>, isExact = false): ValueTest {
  const { operator, values } = condition
  const [kind, { pattern }] = [comparedAs(column), shortDate()]
  if (looksIntoText(operator)) {
    const holds = conditionTest(condition, 'text', pattern)
    return known((value) => [...new Set([value, wordsFor(column, value)])].some(holds))
  }
  if (kind !== 'text') {
    const typed = values.map((one) => readValue(kind, one, pattern) ?? one)
    return conditionTest({ operator, values: typed }, kind, pattern)
  }
  if (!equal.includes(operator)) return conditionTest(condition, 'text', pattern)
  const read = (value: string): string => (isExact ? wordsFor(column, value) : plainText(wordsFor(column, value)))
  const wanted = new Set(values.map(read))
  // Filters of before have all values of a field in one.
  const isSaid = known((value) => [value, ...valuesIn(column, value)].some((one) => wanted.has(read(one))))
  return operator === '!=' ? (value) => !isSaid(value) : isSaid
}

/** Thousands of rows have a few hundred values between them. */
function known(test: ValueTest): ValueTest {
  const answers = new Map<string, boolean>()
  return (value) => {
    const answer = answers.get(value) ?? test(value)
    answers.set(value, answer)
    return answer
  }
}
