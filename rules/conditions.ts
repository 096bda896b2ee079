import { readTypedDate, writeDate } from '../kit/texts/dates.ts'
import { isPlain, plainNumber } from '../kit/texts/plainNumber.ts'
import {
  type ColumnKind,
  type Condition,
  columnKind,
  type FilterExpression,
  fieldOf,
  isPrompt,
  type Operator,
  readFilterExpression,
} from '../wire/search/filterExpression.ts'
import type { ObjectSearch, SavedFilter, SearchField } from '../wire/search/objectSearch.ts'
import { Refusal } from './Refusal.ts'

/** Two names that differ in capitals only are one. */
export const filterKey = (name: string): string => name.trim().toLowerCase()

/** Those that can be chosen in a condition; the server names their table, too. */
export const searchFields = ({ fields }: ObjectSearch): SearchField[] => fields.filter(({ physicalName }) => physicalName.includes('.'))

/** Part of the word "date", or nothing: so servers mark their dates. */
export const kindOfField = ({ type }: SearchField): Exclude<ColumnKind, 'code'> =>
  'date'.includes(type.trim().toLowerCase()) ? 'date' : columnKind(type)

/** Such a condition looks into the text of a value, whatever that stands for. */
export const looksIntoText = (operator: Operator | ''): boolean => operator.startsWith('LIKE') || operator === 'CONTAINS'

/** As what the values of a condition are compared; a field that is gone takes any text. */
export const comparedAs = (field: SearchField | undefined, operator: Operator | ''): Exclude<ColumnKind, 'code'> =>
  !field || looksIntoText(operator) ? 'text' : kindOfField(field)

/** A value as conditions have it, whichever way it was typed; nothing where it is no number, or no date. */
export function readValue(kind: ReturnType<typeof comparedAs>, typed: string, pattern: string): string | undefined {
  const text = typed.trim()
  const date = kind === 'date' ? readTypedDate(text, [pattern]) : undefined
  if (kind === 'date') return date && writeDate(date, pattern)
  const number = kind === 'number' ? plainNumber(text) : text
  return kind === 'text' || isPlain(number) ? number : undefined
}

/**
 * What somebody has typed among the values of "IN": one, or several with a "," between them. A number may have a "," of its own. What
 * can't be read stays as it was typed, for its field to say so.
 */
export function readSeveral(kind: ReturnType<typeof comparedAs>, typed: string, pattern: string): string[] {
  const whole = kind === 'number' ? readValue(kind, typed, pattern) : undefined
  if (whole !== undefined) return [whole]
  const parts = typed.split(',').filter((one) => one.trim())
  return parts.map((one) => readValue(kind, one, pattern) ?? one.trim())
}

export const findField = ({ fields }: ObjectSearch, condition: Condition): SearchField | undefined =>
  fields.find(({ logicalName }) => logicalName.toLowerCase() === fieldOf(condition).toLowerCase())

/** The conditions of a filter, on the columns that the server has now; a refusal where they can't be read, or where one is gone. */
export function readConditions(search: ObjectSearch, { name, expression }: SavedFilter): FilterExpression | Refusal {
  const groups = readFilterExpression(expression)
  if (!groups?.length) return new Refusal('filterUnreadable', name)
  if (groups.flat().some((condition) => !findField(search, condition))) return new Refusal('filterFieldGone', name)
  return groups.map((group) => group.map((condition) => ({ ...condition, column: findField(search, condition)!.physicalName })))
}

/** A "%" at the open end of a pattern would be taken for one of the operator's own, and the condition for another. */
export const speaksForItself = ({ operator, values: [value = ''] }: Condition): boolean =>
  operator === 'LIKE ENDS WITH' ? !value.endsWith('%') : operator !== 'LIKE STARTS WITH' || !value.startsWith('%')

const conditionsOf = ({ expression }: SavedFilter): Condition[] => (readFilterExpression(expression) ?? []).flat()
export const promptsOf = (filter: SavedFilter): Condition[] => conditionsOf(filter).filter(isPrompt)

/** Beside fixed conditions a filter's name doesn't tell for which field a value is asked: each then has to be named. */
export const isMixed = (filter: SavedFilter): boolean => !conditionsOf(filter).every(isPrompt)

/** What the box for a prompt is called: like its field, or like an end of its range. */
export function boxTitle(filter: SavedFilter, field: SearchField | undefined, end: string): string {
  const name = field?.displayName ?? filter.name
  return end && isMixed(filter) ? `${name}: ${end}` : end || name
}

/** A filter's name with the numbers of its prompts where they are entered: each in place of a "?", those without one at the end. */
export function labelOf({ name }: SavedFilter, prompts: number): (string | number)[] {
  const [first = '', ...others] = name.split('?')
  const parts: (string | number)[] = [first]
  for (const [index, other] of others.entries()) parts.push(...(index < prompts ? [index, other] : [`?${other}`]))
  for (let index = others.length; index < prompts; index++) parts.push(index)
  return parts.map((part) => (typeof part === 'string' ? part.trim() : part)).filter((part) => part !== '')
}
