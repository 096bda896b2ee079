import { checkNull } from '../../kit/texts/checkNull.ts'

/** The row of a dashboard as one text, "name:value,name:value". A value may hold both signs: a piece without a name goes on with it. */
export function getRowFeedData(text: string): Record<string, string> {
  const pairs: [name: string, value: string][] = []
  for (const piece of text.split(',')) {
    const sign = piece.indexOf(':')
    const last = pairs.at(-1)
    if (sign >= 0) pairs.push([piece.slice(0, sign).trim(), piece.slice(sign + 1)])
    else if (last) last[1] += `,${piece}`
    else pairs.push([piece.trim(), ''])
  }
  return Object.fromEntries(pairs.map(([name, value]) => [checkNull(name), checkNull(value.trim())]))
}

/** The same text of a row. Where a value has such signs, only the row itself says for sure what it holds. */
export const writeRowFeedData = (row: Readonly<Record<string, string>>): string =>
  Object.entries(row)
    .map(([name, value]) => `${name}:${value}`)
    .join(',')
