import { comparedAs, filterKey, findField, promptsOf, readValue } from '../../../rules/conditions.ts'
import { Refusal } from '../../../rules/Refusal.ts'
import { type Answer, fillFilters, firstScope, periodArguments, type Scope, writeScope } from '../../../rules/Scope.ts'
import { writeFilterExpression } from '../../../wire/search/filterExpression.ts'
import type { ObjectSearch, SavedFilter } from '../../../wire/search/objectSearch.ts'

/** What the menu hands over: the values of the arguments, their names and types, the conditions, and a text to look for. */
export type ViewData = readonly [argValues: string, argNames: string, argTypes: string, query: string, text: string]

/** Where the server names no accounting year, this one begins with the last April but one. */
export function withAccountingYear(search: ObjectSearch, now = new Date()): ObjectSearch {
  const year = now.getFullYear()
  if (search.yearStart && search.yearEnd) return search
  return { ...search, yearStart: `${year - 1}-04-01 00:00:00.0`, yearEnd: `${year}-03-31 00:00:00.0` }
}

/** What somebody puts together to search the records of one object. */
export class MenuSearch {
  readonly search: ObjectSearch
  /** The filters that he has written here. */
  own: readonly SavedFilter[] = []
  #values: Scope['values']
  #period: Scope['period']
  readonly #inUse: Set<string>
  /** By the keys of the filters, also of those that aren't in use now. */
  readonly #answers = new Map<string, string[][]>()

  /** `pattern`: that of the dates. */
  constructor(
    search: ObjectSearch,
    private readonly pattern: string,
  ) {
    this.search = withAccountingYear(search)
    const first = firstScope(this.search, pattern)
    this.#values = first.values
    this.#period = first.period
    this.#inUse = new Set(first.filters.keys())
  }

  get filters(): readonly SavedFilter[] {
    return [...this.search.filters, ...this.own]
  }

  value = (argument: string): string => this.#values[argument] ?? ''

  enter(argument: string, value: string): void {
    this.#values = { ...this.#values, [argument]: value }
    // Dates that were changed one by one are no longer those of the period.
    if (periodArguments(this.search).some(({ name }) => name === argument)) this.#period = { ...this.#period, text: '' }
  }

  isInUse = ({ name }: SavedFilter): boolean => this.#inUse.has(filterKey(name))

  use({ name }: SavedFilter, isInUse: boolean): void {
    if (isInUse) this.#inUse.add(filterKey(name))
    else this.#inUse.delete(filterKey(name))
  }

  /** What was entered for a prompt: one value, or one end of a range. */
  answer = ({ name }: SavedFilter, prompt: number, end: number): string => this.#answers.get(filterKey(name))?.[prompt]?.[end] ?? ''

  /** What is entered for a filter is meant to be used. */
  enterAnswer(filter: SavedFilter, prompt: number, end: number, value: string): void {
    const key = filterKey(filter.name)
    const given = promptsOf(filter).map((_, index) => [...(this.#answers.get(key)?.[index] ?? [])])
    given[prompt]![end] = value
    this.#answers.set(key, given)
    if (value) this.use(filter, true)
  }

  /** A filter of his own takes the place of the one that he has changed, or comes last. His answers stay as long as it asks for the same. */
  keep(filter: SavedFilter, before?: SavedFilter): void {
    const isInUse = !before || this.isInUse(before)
    const answers = before?.expression === filter.expression && this.#answers.get(filterKey(before.name))
    if (before) this.remove(before)
    this.own = [...this.own, filter]
    this.use(filter, isInUse)
    if (answers) this.#answers.set(filterKey(filter.name), answers)
  }

  remove(filter: SavedFilter): void {
    this.own = this.own.filter((one) => one !== filter)
    this.use(filter, false)
    this.#answers.delete(filterKey(filter.name))
  }

  /** What the list is asked for, or why it can't be asked so. */
  write(): { scope: Scope; data: ViewData } | Refusal {
    const scope = { period: this.#period, values: this.#values, filters: this.#answered }
    const search = writeScope(this.search, this.filters, scope, this.pattern)
    if (search instanceof Refusal) return search
    const { argValues, argNames, argTypes, text } = search
    return { scope, data: [argValues, argNames, argTypes, this.#getAdvQuery(scope), text] }
  }

  /** Each filter in brackets. */
  #getAdvQuery(scope: Scope): string {
    const filled = fillFilters(this.search, this.filters, scope)
    return filled instanceof Refusal ? '' : filled.map((one) => `(${writeFilterExpression(one)})`).join('And')
  }

  get #answered(): Scope['filters'] {
    const inUse = this.filters.filter(this.isInUse)
    return new Map(inUse.map((filter) => [filterKey(filter.name), { expression: filter.expression, given: this.#given(filter) }]))
  }

  #given(filter: SavedFilter): Answer[] {
    return promptsOf(filter).map((condition, prompt) => {
      const kind = comparedAs(findField(this.search, condition), condition.operator)
      const entered = condition.operator === 'BETWEEN' ? [0, 1] : [0]
      return entered.map((end) => {
        const typed = this.answer(filter, prompt, end)
        const all = (condition.operator === 'IN' ? typed.split(',') : [typed]).map((one) => readValue(kind, one, this.pattern))
        return all.every(Boolean) ? all.join() : ''
      })
    })
  }
}
