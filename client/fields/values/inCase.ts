/** A text in the letters that its field wants: "upper" or "lower". */
export const inCase = (text: string, textCase = ''): string =>
  ({ upper: text.toUpperCase(), lower: text.toLowerCase() })[textCase.toLowerCase()] ?? text
