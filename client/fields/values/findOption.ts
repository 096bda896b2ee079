import type { Options } from '../../../wire/details/formMetadata.ts'

/** What a value stands for in its list: the very value first, for "M" and "m" may be two options, then one in other letters. */
export function findOption(options: Options, value: string): Options[number] | undefined {
  const wanted = value.trim()
  return options.find(([, kept]) => kept === wanted) ?? options.find(([, kept]) => kept.toLowerCase() === wanted.toLowerCase())
}

/** The option that somebody has typed, by its words or by what is kept of it. */
export function readOption(options: Options, typed: string): Options[number] | undefined {
  const wanted = typed.trim()
  const isWanted = (one: string): boolean => one.toLowerCase() === wanted.toLowerCase()
  return options.find((option) => option.includes(wanted)) ?? options.find((option) => option.some(isWanted))
}
