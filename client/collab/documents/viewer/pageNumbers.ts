import { readObject } from '../../../../kit/texts/readObject.ts'

/** As many as a range may name; a longer one is a mistake. */
const longest = 10_000

function expand(part: string): string[] {
  const [first = '', last = first] = part.split('-').map((page) => page.trim())
  const count = Number(last) - Number(first) + 1
  return count >= 1 && count <= longest ? Array.from({ length: count }, (_, index) => String(Number(first) + index)) : [part.trim()]
}

/** Which pages of a document are shown, as the phone's viewers read it: "1, 3-5" are 1, 3, 4 and 5. Empty for all. */
export function pageNumbers(pages: string): string {
  const { selectedPages = pages, importantPages } = readObject(pages) ?? {}
  const selected = String(selectedPages).split(',').filter(Boolean).flatMap(expand)
  return selected.length ? JSON.stringify({ selectedPages: selected.join(','), importantPages }) : ''
}
