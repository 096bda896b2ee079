import { holds, readExpression } from '../../kit/texts/expression.ts'

/** The rows of "DETAILS" that meet the filter. */
export function filterJSON(rows: string, filter: string): string {
  const condition = readExpression(filter)
  const { DETAILS = [] } = JSON.parse(rows) as { DETAILS?: Record<string, unknown>[] }
  return JSON.stringify(DETAILS.filter((row) => holds(condition, row)))
}
