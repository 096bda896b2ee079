/** What one filter leaves: these values, or all between two ends. Without any it leaves everything. */
export type FilterValue = readonly string[] | { from: string; to: string }
/** By the columns that they narrow. */
export type FilterValues = Readonly<Record<string, FilterValue>>

const isList = (value: FilterValue): value is readonly string[] => Array.isArray(value)

/** Signs that would end a value or its filter. */
const encode = (text: string): string => text.replace(/[%&=#+,]/g, encodeURIComponent).replaceAll('..', '%2E%2E')
function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text // "100%" from a page that encodes nothing
  }
}

/** "REGION=North,South&DAY=01-Jan-2027..05-Jan-2027&" */
export const writeFilters = (values: FilterValues): string =>
  Object.entries(values)
    .map(
      ([name, value]) => `${encode(name)}=${isList(value) ? value.map(encode).join(',') : `${encode(value.from)}..${encode(value.to)}`}&`,
    )
    .join('')

export function readFilters(text: string): FilterValues {
  const pairs = text.split('&').flatMap((pair): [string, FilterValue][] => {
    const sign = pair.indexOf('=')
    if (sign < 1) return []
    const value = pair.slice(sign + 1)
    const [from = '', to] = value.split('..')
    const read = to === undefined ? value.split(',').filter(Boolean).map(decode) : { from: decode(from), to: decode(to) }
    return [[decode(pair.slice(0, sign)), read]]
  })
  return Object.fromEntries(pairs)
}

/** A value as servlets read it, and people: "North,South". */
export const plainFilter = (value: FilterValue, between = ','): string =>
  isList(value) ? value.join(between) : value.from + value.to && `${value.from}..${value.to}`
