/** What page scripts catch: one object for all that goes wrong here, with the words of the last time. */
export const JSException = { message: '' }

export function fail(message: string): never {
  JSException.message = message
  throw JSException
}
