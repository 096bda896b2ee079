import { plainText } from '../../../kit/texts/plainText.ts'

/** Character data, a tag, or a sign that stands for another. */
const pieces = /<!\[CDATA\[(.*?)\]\]>|<(\/?)([^\s/>]+)[^>]*>|&(#?\w+);/gs
/** The row itself, and what is noted about it. */
const notes = /^(?:Detail\d+|attribute)$/i
const signs: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" }

function readSign(name: string): string {
  const [, hex, number = hex && `0x${hex}`] = /^#(?:x([\da-f]{1,5})|(\d{1,6}))$/i.exec(name) ?? []
  return number ? String.fromCodePoint(Number(number)) : (signs[name] ?? '')
}

/** The text that XML stands for, with what `tag` makes of each element's start. */
const readPieces = (xml: string, tag: (name: string) => string): string =>
  xml.replace(pieces, (_, data?: string, end?: string, name?: string, sign?: string) => {
    if (sign) return readSign(sign)
    return data ?? (end ? '' : tag(name!))
  })

/**
 * The values of a row's fields, in small letters without accents, each on a line of its own. It is made from the row's text: a phone takes
 * seconds to read thousands of rows as XML, and whoever types the first letter of a search would wait for them.
 */
export const searchText = (row: string): string => plainText(readPieces(row, (name) => (notes.test(name) ? '' : '\n')))

const dataStart = '<![CDATA['
const dataEnd = ']]>'

/** The value of one field, from the row's text for the same reason; empty where there is none. */
export function fieldText(row: string, name: string): string {
  const start = `<${name}`
  for (let at = row.indexOf(start); at >= 0; at = row.indexOf(start, at + 1)) {
    const open = at + start.length
    const before = row.lastIndexOf(dataStart, at)
    // Somebody may have written the same words into another field.
    if (!/[\s/>]/.test(row[open]!) || (before >= 0 && row.lastIndexOf(dataEnd, at) < before)) continue
    // So most values are written: with thousands of rows the way below takes three times as long.
    const end = row.startsWith(`>${dataStart}`, open) ? row.indexOf(dataEnd, open) : -1
    if (end > 0 && row.startsWith('</', end + dataEnd.length)) return row.slice(open + 1 + dataStart.length, end)
    const inside = /^[^>]*?(?:\/>|>((?:<!\[CDATA\[.*?\]\]>|[^<])*))/s.exec(row.slice(at))
    // Servers that write each element on a line of its own put character data on one, too.
    if (inside) return readPieces((inside[1] ?? '').replace(/^\s+(?=<!\[CDATA\[)|(?<=\]\]>)\s+$/g, ''), () => '')
  }
  return ''
}
