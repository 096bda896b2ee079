import { checkNull } from './checkNull.ts'

/** The pieces of a list that was kept as one text, without blanks around them and without empty ones. */
export const readList = (text: string | null | undefined, separator = ','): string[] =>
  checkNull(text)
    .split(separator)
    .map((piece) => checkNull(piece).trim())
    .filter(Boolean)

/** Signs that would end a value or its map, and blanks at its ends, which readers drop. Everything else stands as it is. */
const disturbing = /[,}=%]|^ +| +$/g
const written = /%(?:2C|7D|3D|25|20)/g

/** "{name=value, name=value}" */
export const writeMap = (map: Record<string, string>): string =>
  `{${Object.entries(map)
    .map(([name, value]) => `${name}=${value.replace(disturbing, encodeURIComponent)}`)
    .join(', ')}}`

/** Reads what `writeMap` wrote, and older texts that know no encoding. */
export function readMap(text: string): Record<string, string> {
  const [inside = ''] = text.slice(1).split('}')
  const pairs = readList(inside).map((piece) => {
    const sign = piece.indexOf('=')
    return [
      piece.slice(0, Math.max(sign, 0)).trim(),
      piece
        .slice(sign + 1)
        .trim()
        .replace(written, decodeURIComponent),
    ]
  })
  return Object.fromEntries(pairs)
}
