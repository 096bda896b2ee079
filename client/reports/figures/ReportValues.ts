/** One value, and the words in which a user reads it. */
export interface Chosen {
  code: string
  words: string
}

/** What a filter is set to, and what its user has touched. */
export type ReportValue = readonly Chosen[]

/** By the names of filters or columns. */
export type ReportValues = Readonly<Record<string, ReportValue>>

/** With what a report opens. A bare text comes from the address of a page: only the filter that it is for knows whether it has several values. */
export type GivenValues = Readonly<Record<string, ReportValue | string>>

export const plainValue = (value: string): ReportValue => (value ? [{ code: value, words: value }] : [])

export const codesOf = (value: ReportValue): string => value.map(({ code }) => code).join(',')
export const wordsOf = (value: ReportValue): string => value.map(({ words }) => words).join(', ')

/** What a row says of itself. Where it has nothing it says nothing: a filter of that name stays. */
export const valuesOf = (row: Readonly<Record<string, string>>): ReportValues =>
  Object.fromEntries(Object.entries(row).flatMap(([name, value]) => (value ? [[name, plainValue(value)]] : [])))

const decoded = (text: string): string => {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** "a=1&titleName=:Sales&": the values with which a page opens its report. */
export const readReportUri = (uri: string): GivenValues =>
  Object.fromEntries(
    uri
      .replace(/^\?/, '')
      .split('&')
      .filter((pair) => pair.includes('='))
      .map((pair) => {
        const sign = pair.indexOf('=')
        const [name, value] = [pair.slice(0, sign).trim(), decoded(pair.slice(sign + 1))]
        return [name, name === 'titleName' ? value.replace(/^:/, '') : value]
      }),
  )
