const alphabet = 'abcdefghijklmnopqrstuvwxyz0123456789'

/** By this the server knows a file that comes twice, because the phone has not heard its first answer. */
export const newLocalId = (): string =>
  `${Date.now()}_${Array.from(crypto.getRandomValues(new Uint32Array(10)), (number) => alphabet[number % alphabet.length]).join('')}`
