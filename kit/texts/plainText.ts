/** For comparing what people type with what is written: small letters without accents, so that "epicerie" finds "Épicerie". */
export function plainText(text: string): string {
  const small = text.toLowerCase()
  return /^[\0-\x7f]*$/.test(small) ? small : small.normalize('NFD').replace(/\p{M}/gu, '')
}

/** The words that somebody looks for, each once. */
export const readWords = (typed: string): string[] => [...new Set(plainText(typed).split(/\s+/).filter(Boolean))]

/** Whether a text has all of these words in it, wherever they stand. */
export function hasWords(text: string, words: readonly string[]): boolean {
  const plain = words.length ? plainText(text) : ''
  return words.every((word) => plain.includes(word))
}
