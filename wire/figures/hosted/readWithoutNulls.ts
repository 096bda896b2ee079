/** Servers write `null` where a member is missing: without it, defaults take its place. */
export const readWithoutNulls = (text: string): unknown =>
  JSON.parse(text, function (this: unknown, _, value) {
    return value === null && !Array.isArray(this) ? undefined : value
  })
