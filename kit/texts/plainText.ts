/** Letters whose sign can't be taken off. "ß" and "æ" aren't among them: they would become two, and what is found would lose its mark. */
const bare: Record<string, string> = { ø: 'o', ł: 'l', đ: 'd' }

/** For comparing what people type with what is written: small letters without accents, so that "soren" finds "Søren". */
export function plainText(text: string): string {
  const small = text.toLowerCase()
  if (/^[\0-\x7f]*$/.test(small)) return small
  return small
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[øłđ]/g, (letter) => bare[letter]!)
}

/** The words that somebody looks for, each once. */
export const readWords = (typed: string): string[] => [...new Set(plainText(typed).split(/\s+/).filter(Boolean))]

/** Whether a text has all of these words in it, wherever they stand. */
export function hasWords(text: string, words: readonly string[]): boolean {
  const plain = words.length ? plainText(text) : ''
  return words.every((word) => plain.includes(word))
}
