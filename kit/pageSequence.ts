/** As many as a range may name; a longer one is a mistake. */
const longest = 10_000

function expand(part: string): string[] {
  const [first = '', last = first] = part.split('-').map((page) => page.trim())
  const count = Number(last) - Number(first) + 1
  return count >= 1 && count <= longest ? Array.from({ length: count }, (_, index) => String(Number(first) + index)) : [part.trim()]
}

/** The pages that a sequence names: "1, 3-5" are 1, 3, 4 and 5. */
export const readPages = (sequence: string): string[] =>
  sequence
    .split(',')
    .filter((part) => part.trim())
    .flatMap(expand)

/** The shortest sequence that names these pages, in order: "1,3-5". */
export function writePages(pages: readonly number[]): string {
  const ranges: [first: number, last: number][] = []
  for (const page of [...new Set(pages)].sort((one, other) => one - other)) {
    const last = ranges.at(-1)
    if (last?.[1] === page - 1) last[1] = page
    else ranges.push([page, page])
  }
  return ranges.map(([first, last]) => (first === last ? first : `${first}-${last}`)).join(',')
}
