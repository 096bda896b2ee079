import { readDate, writeDate } from '../kit/texts/dates.ts'
import { everything, type FeedSearch } from '../wire/search/feedSearch.ts'
import { allOf, type Condition, type FilterExpression, isPrompt, writeFilterExpression } from '../wire/search/filterExpression.ts'
import type { ObjectSearch, SavedFilter, SearchArgument } from '../wire/search/objectSearch.ts'
import { writeArguments } from '../wire/search/searchArguments.ts'
import { filterKey, readConditions, speaksForItself } from './conditions.ts'
import { type PeriodCode, periodCodes, periodKinds } from './periods.ts'
import { Refusal } from './Refusal.ts'

/** One value, or the two ends of "BETWEEN". */
export type Answer = readonly string[]

/** What was entered for each prompt of a filter, as long as it asks for the same. */
interface Answers {
  expression: string
  given: readonly Answer[]
}

export const answersTo = (filters: Scope['filters'], { name, expression }: SavedFilter): readonly Answer[] => {
  const answers = filters.get(filterKey(name))
  return answers?.expression === expression ? answers.given : []
}

/** What a list is asked for beside words, as its user has set it. */
export interface Scope {
  /** How the dates were chosen; without a text they were then changed one by one. */
  period: { code: PeriodCode | ''; text: string }
  /** The arguments that have a value, by their names. */
  values: Readonly<Record<string, string>>
  /** The filters in use, by `filterKey`. */
  filters: ReadonlyMap<string, Answers>
}

export const nothingSet: Scope = { period: { code: '', text: '' }, values: {}, filters: new Map() }

/** The ends of the period: one date, or two. */
export const periodArguments = ({ args }: ObjectSearch): SearchArgument[] => args.filter(({ type }) => type === 'date').slice(0, 2)
export const criteriaArguments = (search: ObjectSearch): SearchArgument[] => {
  const dates = periodArguments(search)
  return search.args.filter((one) => !dates.includes(one))
}

/** Before its user has changed anything: the period of the object, and its filters that are in use by default. */
export function firstScope(search: ObjectSearch, pattern: string, now = new Date()): Scope {
  const dates = periodArguments(search)
  const code = search.period ? periodCodes.find((one) => one === search.period) : 'M'
  const inUse = search.filters.filter(({ isDefault }) => isDefault)
  const filters = new Map(inUse.map(({ name, expression }) => [filterKey(name), { expression, given: [] }]))
  if (!dates.length || !code) return { ...nothingSet, filters }
  const kind = periodKinds(search, pattern)[code]
  const range = kind.begin(now)
  const ends = range.map((day) => writeDate(day, pattern))
  const values = Object.fromEntries(dates.map(({ name }, index) => [name, ends[index]!]))
  return { period: { code, text: kind.write(range) }, values, filters }
}

/** The search with everything that was set, or why it can't be made. `filters`: all that the user has; `pattern`: that of the dates. */
export function writeScope(search: ObjectSearch, filters: readonly SavedFilter[], scope: Scope, pattern: string): FeedSearch | Refusal {
  const given = search.args.map((one) => ({ ...one, value: (scope.values[one.name] ?? '').trim() }))
  if (given.some(({ mandatory, value }) => mandatory && !value)) return new Refusal('searchMandatory')
  const [from, to] = periodArguments(search).map(({ name }) => readDate(scope.values[name] ?? '', pattern))
  if (from && to && from > to) return new Refusal('periodEndsEarly')

  const filled = fillFilters(search, filters, scope)
  if (filled instanceof Refusal) return filled
  const together = allOf(filled)
  if (!together) return new Refusal('tooManyConditions')
  const query = writeFilterExpression(together)
  const values = given.filter(({ value }) => value)
  return query || values.length ? { ...everything, query, ...writeArguments(values) } : everything
}

/** The filters in use, with what their user has entered. */
export function fillFilters(
  search: ObjectSearch,
  filters: readonly SavedFilter[],
  { filters: inUse }: Pick<Scope, 'filters'>,
): readonly FilterExpression[] | Refusal {
  const filled: FilterExpression[] = []
  for (const filter of filters) {
    if (!inUse.has(filterKey(filter.name))) continue
    const expression = fillFilter(search, filter, answersTo(inUse, filter))
    if (expression instanceof Refusal) return expression
    filled.push(expression)
  }
  return filled
}

/** A filter with what its user has entered, or why it can't be used: left out, it would let through more than he wants to see. */
function fillFilter(search: ObjectSearch, filter: SavedFilter, answers: readonly Answer[]): FilterExpression | Refusal {
  const conditions = readConditions(search, filter)
  if (conditions instanceof Refusal) return conditions
  const left = [...answers]
  const filled = conditions.map((group) =>
    group.map((condition) => (isPrompt(condition) ? { ...condition, values: readAnswer(condition, left.shift()) } : condition)),
  )
  if (filled.flat().some(({ values }) => !values.length)) return new Refusal('promptEmpty', filter.name)
  const unclear = filled.flat().find((condition) => !speaksForItself(condition))
  return unclear ? new Refusal('percentAtEnd', unclear.values.join()) : filled
}

/** No values where something is missing. */
function readAnswer({ operator }: Condition, answer: Answer = []): string[] {
  const values = (operator === 'IN' ? (answer[0] ?? '').split(',') : answer).map((value) => value.trim()).filter(Boolean)
  return operator === 'BETWEEN' && values.length < 2 ? [] : values
}
