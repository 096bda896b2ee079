/** What an object is asked with. */
interface ArgumentValue {
  name: string
  type: string
  value: string
}

/** An entry for each, in all three, and every one followed by ":". */
interface WrittenArguments {
  argNames: string
  argTypes: string
  argValues: string
}

/**
 * "%" goes first, or the one in "%3A" would be escaped again: "a:b%" becomes "a%3Ab%25:".
 */
const write = (texts: readonly string[]): string => texts.map((text) => `${text.replaceAll('%', '%25').replaceAll(':', '%3A')}:`).join('')
/**
 * The reverse order, so "%253A" ends as "%3A" and not as ":". What stands behind the last ":" is
 * dropped.
 */
const read = (text: string): string[] =>
  text
    .split(':')
    .slice(0, -1)
    .map((one) => one.replaceAll('%3A', ':').replaceAll('%25', '%'))

export const writeArguments = (all: readonly ArgumentValue[]): WrittenArguments => ({
  argNames: write(all.map(({ name }) => name)),
  argTypes: write(all.map(({ type }) => type)),
  argValues: write(all.map(({ value }) => value)),
})

export function readArguments({ argNames, argTypes, argValues }: WrittenArguments): ArgumentValue[] {
  const [types, values] = [read(argTypes), read(argValues)]
  // The names decide how many there are; a missing type or value is empty.
  return read(argNames).map((name, place) => ({ name, type: types[place] ?? '', value: values[place] ?? '' }))
}
