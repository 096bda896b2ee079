import { endingWith } from './endingWith.ts'

/** A native plugin may never answer: after that many milliseconds it counts as failed. */
export function within<T>(milliseconds: number, work: Promise<T>): Promise<T> {
  return new Promise((succeed, fail) => {
    const timer = setTimeout(() => fail(new Error('No answer in time.')), milliseconds)
    work.then(succeed, fail).finally(() => clearTimeout(timer))
  })
}

/** What comes of work that goes on by itself; nothing where `end` comes first. */
export function unlessEnded<T>(end: AbortSignal | undefined, work: Promise<T>): Promise<T | undefined> {
  const wait = endingWith(end)
  return new Promise((succeed, fail) => {
    wait.signal.addEventListener('abort', () => succeed(undefined))
    if (wait.signal.aborted) succeed(undefined)
    work.then(succeed, fail).finally(() => wait.abort())
  })
}
