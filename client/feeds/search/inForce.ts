/*
 * Turns a scope into titles for the user, each with the scope that would remain without it. The
 * period comes first, then the criteria, then the filters, and the scope that was given is never
 * changed. The titles use the same date pattern in which the values of the scope are read.
 */
import { readDate, writeDate } from '../../../kit/texts/dates.ts'
import { language } from '../../../kit/texts/language.ts'
import { filterKey, findField, isMixed, labelOf, promptsOf } from '../../../rules/conditions.ts'
import { getMonthRange } from '../../../rules/periods.ts'
import { answersTo, criteriaArguments, nothingSet, periodArguments, type Scope } from '../../../rules/Scope.ts'
import type { ObjectSearch, SavedFilter } from '../../../wire/search/objectSearch.ts'
import type { Columns } from '../../fields/describeFields.ts'
import { shortDate } from '../../fields/values/dateText.ts'
import { wordsFor } from '../../fields/wordsFor.ts'
import { valueField } from './valueField.ts'

interface InForce {
  title: string
  /** The scope without it; missing where the list can't do without. */
  without?: Scope
}

const monthName = new Intl.DateTimeFormat(language, { month: 'long', year: 'numeric' })
const write = (day: Date): string => writeDate(day, shortDate().pattern)

/** "December 2026" for a whole month. */
function describePeriod(from: Date, to: Date): string {
  // Days are compared as written, so a time of day makes no difference. 1 to 31 January 2027 gives
  // the month's name, 1 to 30 January both dates, and a single day just one.
  const [first, last] = getMonthRange(from.getMonth() + 1, from.getFullYear())
  if (write(from) === write(to)) return write(from)
  return write(from) === write(first) && write(to) === write(last) ? monthName.format(from) : `${write(from)} – ${write(to)}`
}

/** What a list is asked for, in words. */
export function inForce(search: ObjectSearch, filters: readonly SavedFilter[], scope: Scope, columns: Columns): InForce[] {
  const { values } = scope
  const without = (names: readonly string[]): Scope => ({
    ...scope,
    values: Object.fromEntries(Object.entries(values).filter(([name]) => !names.includes(name))),
  })
  const dates = periodArguments(search)
  // A list with one date has it as both ends. Without a readable first date there is no period to
  // show.
  const [from, to = from] = dates.map(({ name }) => readDate(values[name] ?? '', shortDate().pattern))
  // The dates and the period go together, or its text would outlast the days it stands for.
  const noPeriod = { ...without(dates.map(({ name }) => name)), period: nothingSet.period }
  const period = from && to && { title: describePeriod(from, to), without: dates.some(({ mandatory }) => mandatory) ? undefined : noPeriod }
  const criteria = criteriaArguments(search)
    .filter(({ name }) => values[name])
    .map(({ name, title, mandatory }) => {
      // A criterion without a column of its name is shown as it was entered.
      const column = columns.get(name)
      const value = column ? wordsFor(column, values[name]!) : values[name]
      return { title: `${title}: ${value}`, without: mandatory ? undefined : without([name]) }
    })
  // In the order of the saved filters; answers whose filter is no longer among them are passed
  // over.
  const inUse = filters.filter(({ name }) => scope.filters.has(filterKey(name)))
  const conditions = inUse.map((filter) => {
    const others = new Map([...scope.filters].filter(([key]) => key !== filterKey(filter.name)))
    return { title: describeFilter(search, filter, scope, columns), without: { ...scope, filters: others } }
  })
  return [...(period ? [period] : []), ...criteria, ...conditions]
}

/** Its name, with what was entered in place of each "?". */
function describeFilter(search: ObjectSearch, filter: SavedFilter, scope: Scope, columns: Columns): string {
  // "Over ? or under" with the answers 5000 and 1, 9 becomes "Over 5,000 or under 1 – 9": an
  // answer without a "?" of its own follows at the end.
  const prompts = promptsOf(filter)
  const answers = answersTo(scope.filters, filter)
  const answerTo = (index: number): string => {
    const condition = prompts[index]!
    // Serves only to put the values into words, so one id does for every condition.
    const field = valueField('Detail1.1.value', findField(search, condition), condition.operator, columns)
    const words = (answers[index] ?? []).map((value) => wordsFor(field, value)).join(' – ')
    return isMixed(filter) ? `${field.label}: ${words}` : words
  }
  return labelOf(filter, prompts.length)
    .map((part) => (typeof part === 'string' ? part : answerTo(part)))
    .join(' ')
}
