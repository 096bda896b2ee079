const forgets = new Set<() => void>()

/** Something that belongs to the signed-in user: made on first use, gone at sign-out. */
export function ofUser<Value>(make: () => Value): () => Value {
  let made: { value: Value } | undefined
  forgets.add(() => {
    made = undefined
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
