/** A sentence with its values in the places of "{}", one after another. */
export function fillIn(sentence: string, ...values: (string | number)[]): string {
  const left = [...values]
  return sentence.replaceAll('{}', (place) => String(left.shift() ?? place))
}
