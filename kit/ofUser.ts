const forgets = new Set<() => void>()

/** Something that belongs to the signed-in user: made on first use, gone at sign-out. `end` gives back what it holds. */
export function ofUser<Value>(make: () => Value, end?: (value: Value) => void): () => Value {
  let made: { value: Value } | undefined
  forgets.add(() => {
    const gone = made
    made = undefined
    if (gone) end?.(gone.value)
  })
  return () => {
    made ??= { value: make() }
    return made.value
  }
}

/** At sign-out, and when another user signs in. */
export const forgetUser = (): void => {
  for (const forget of forgets) forget()
}
