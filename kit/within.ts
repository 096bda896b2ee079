/** A native plugin may never answer: after that many milliseconds it counts as failed. */
export function within<T>(milliseconds: number, work: Promise<T>): Promise<T> {
  return new Promise((succeed, fail) => {
    const timer = setTimeout(() => fail(new Error('No answer in time.')), milliseconds)
    work.then(succeed, fail).finally(() => clearTimeout(timer))
  })
}
