import { writeDate } from '../../../kit/texts/dates.ts'
import { readDateWord, readMonthWord, readYearWord, writeMonth } from '../../../kit/texts/dateWords.ts'
import { readList } from '../../../kit/texts/lists.ts'
import type { DashboardFilter, DashboardMetadata } from '../../../wire/figures/hosted/dashboards.ts'
import { type FilterValue, type FilterValues, plainFilter } from '../../../wire/figures/hosted/filterText.ts'
import { applDateFormat } from '../../host/window.ts'

const one = (text: string): readonly string[] => (text ? [text] : [])

/** What a filter leaves before anybody has chosen. A date without a default is today. */
export function defaultOf({ type, default_value: word, multi_opt }: DashboardFilter): FilterValue {
  if (type === '4') return [writeDate(readDateWord(word), applDateFormat())]
  if (type === '5') return one(readMonthWord(word))
  if (type === '6') return one(readYearWord(word))
  return multi_opt === '1' ? readList(word) : one(word)
}

/** To what a dashboard is narrowed: by its own defaults, but for what was chosen. What its user has emptied stays empty. */
export const applyFilters = (filters: readonly DashboardFilter[], chosen: FilterValues = {}): FilterValues =>
  Object.fromEntries(filters.map((filter) => [filter.col_name, chosen[filter.col_name] ?? defaultOf(filter)]))

const now = (): Date => new Date()

/** "CURRENT_MONTH" and "CURRENT_YEAR" add up; any other word stands in place of all before it. */
function getDefaultSubtitle(words: readonly string[]): string {
  let text = ''
  for (const word of words)
    text =
      word === 'CURRENT_MONTH' ? `${text}${writeDate(now(), 'MMMM')} ` : word === 'CURRENT_YEAR' ? `${text}${now().getFullYear()} ` : word
  return text
}

/** What the figures are of: the dashboard's own words, and the filters that belong to its title. */
export function getDashboardSubtitle(
  { sub_title, filters }: DashboardMetadata,
  values: FilterValues = applyFilters(filters.filter),
): string {
  let text = sub_title ? `${getDefaultSubtitle(sub_title.split(','))} ` : ''
  for (const { col_name, col_descr, type, show_ontitle } of filters.filter) {
    const value = plainFilter(values[col_name] ?? [], ', ')
    if (show_ontitle === '1' && value) text += `${text && ', '}${col_descr} ${type === '5' ? writeMonth(value) : value}`
  }
  return text
}
