import { periodOf } from '../../../kit/texts/dates.ts'
import type { ReportFilter } from '../../../wire/figures/reportMetadata.ts'
import type { ReportValue } from '../figures/ReportValues.ts'

const months = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

/** Periods ("202701") in words, where the filter's name says that it has them; any other value as it is. */
export function formatPeriod(filter: string, value: string): string {
  const [, year, month] = /^(\d{4})(\d\d)/.exec(value) ?? []
  const name = months[Number(month) - 1]
  return name && /prd|period|month|mon/i.test(filter) ? `${year} - ${name}` : value
}

/** The month before that of a date. */
export const previousPeriod = (date: Date): string => periodOf(new Date(date.getFullYear(), date.getMonth() - 1, 1))

/** The values of a filter with the words in which its user reads them, wherever they come from. What has words of its own keeps them. */
export const inWords = ({ fieldName, values }: ReportFilter, value: ReportValue): ReportValue =>
  value.map(({ code, words }) => {
    const described = values.find((one) => one.code === code)?.description || code
    return { code, words: words && words !== code ? words : formatPeriod(fieldName, described) }
  })
