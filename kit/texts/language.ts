export const language = /^ru\b/i.test(navigator.language) ? 'ru' : 'en'

/** The texts of a room, both languages side by side; the web view's language chooses once. */
export const texts = <Name extends string>(
  both: Record<Name, readonly [english: string, russian: string]>,
): Readonly<Record<Name, string>> =>
  Object.fromEntries(
    Object.entries<readonly [string, string]>(both).map(([name, pair]) => [name, pair[language === 'ru' ? 1 : 0]]),
  ) as Record<Name, string>
