import type { Descriptor } from '../client/fields/Descriptor.ts'

/** Layouts write the word of a format with brackets or without. */
export const hasFormat = ({ format }: Pick<Descriptor, 'format'>, ...words: readonly string[]): boolean =>
  words.some((word) => format.replace(/^\[(.*)\]$/, '$1').toLowerCase() === word.toLowerCase())
