import { plainText, readWords } from '../../../kit/texts/plainText.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'

/** Made once a row: thousands of them are looked through with every key. */
const texts = new WeakMap<LookupRow, string>()

/** Each value in a line of its own. */
function textOf(row: LookupRow): string {
  let text = texts.get(row)
  if (text === undefined) {
    text = `\n${plainText(Object.values(row).join('\n'))}`
    texts.set(row, text)
  }
  return text
}

/** The rows that hold all words that were typed; first those in which a value begins with them. */
export function matchingRows(rows: readonly LookupRow[], typed: string): readonly LookupRow[] {
  const words = readWords(typed)
  if (!words.length) return rows
  const start = `\n${plainText(typed).trim()}`
  const [first, others]: LookupRow[][] = [[], []]
  for (const row of rows) {
    const text = textOf(row)
    if (text.includes(start)) first!.push(row)
    else if (words.every((word) => text.includes(word))) others!.push(row)
  }
  return [...first!, ...others!]
}
