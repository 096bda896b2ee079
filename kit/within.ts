/** A native plugin may never answer: after that many milliseconds it counts as failed. */
export function within<T>(milliseconds: number, work: Promise<T>): Promise<T> {
  return new Promise((succeed, fail) => {
    const timer = setTimeout(() => fail(new Error('No answer in time.')), milliseconds)
    work.then(succeed, fail).finally(() => clearTimeout(timer))
  })
}

/** What comes of work that goes on by itself; nothing where `end` comes first. */
export const unlessEnded = <T>(end: AbortSignal | undefined, work: Promise<T>): Promise<T | undefined> =>
  new Promise((succeed, fail) => {
    end?.addEventListener('abort', () => succeed(undefined))
    if (end?.aborted) succeed(undefined)
    work.then(succeed, fail)
  })
