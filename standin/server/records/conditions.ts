import { readDate } from '../../../kit/texts/dates.ts'
import { holds, readExpression } from '../../../kit/texts/expression.ts'
import { days, recordsFor } from '../businessData.ts'
import type { Column } from '../businessObject.ts'
import type { Visitor } from '../visitors.ts'
import { fillText } from './readable.ts'
import type { Row } from './recipes.ts'

/** The row, with "cust_code.city" and the like: the columns of the records that it names. */
export function withOthers(visitor: Visitor, columns: Column[], row: Row): Row {
  const others = columns.flatMap(({ name, object }) => {
    const other = object && recordsFor(visitor, object).find(row[name] ?? '')
    return Object.entries(other || {}).map(([further, value]) => [`${name}.${further}`, value])
  })
  return { ...row, ...Object.fromEntries(others) }
}

/** The messages of those conditions that hold for a row. */
export function messagesOf(conditions: Record<string, string> = {}, visitor: Visitor, columns: Column[], row: Row): string[] {
  if (!Object.keys(conditions).length) return []
  const whole = withOthers(visitor, columns, row)
  const dates = columns.filter(({ type }) => type === 'java.util.Date')
  // What is no date lies neither before nor after another.
  const asNumbers = dates.map(({ name }) => [name, readDate(row[name] ?? '', days.format) ? days.read(row[name]!) : Number.NaN])
  const compared = { ...whole, ...Object.fromEntries(asNumbers) }
  return Object.entries(conditions)
    .filter(([condition]) => holds(readExpression(condition), compared))
    .map(([, message]) => fillText(message, whole))
}

export const isMet = (condition: string, visitor: Visitor, columns: Column[], row: Row): boolean =>
  messagesOf({ [condition]: '' }, visitor, columns, row).length > 0
