/** A constant of an enumeration, as pages hand it on: it says its name. */
export interface Constant {
  toString(): string
}

/** A list of names as page scripts know it. */
export const enumeration = (names: readonly string[]): Record<string, Constant> =>
  Object.fromEntries(names.map((name) => [name, Object.freeze({ toString: () => name })]))
