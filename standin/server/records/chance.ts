/** A number from 0 to 1, by chance, and always the same for the same three. */
export function chance(seed: number, number: number, record = 0): number {
  let mixed = Math.imul(seed ^ Math.imul(number + 1, 0x9e3779b1) ^ Math.imul(record, 0x85ebca6b), 0x21f0aaad)
  mixed = Math.imul(mixed ^ (mixed >>> 15), 0x735a2d97)
  return ((mixed ^ (mixed >>> 15)) >>> 0) / 2 ** 32
}

export const seedOf = (text: string): number =>
  [...text].reduce((seed, sign) => Math.imul(seed ^ sign.charCodeAt(0), 0x01000193), 0x811c9dc5)
