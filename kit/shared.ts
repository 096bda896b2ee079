/** Work that several may ask for at once: while it runs, all of them wait for the same answer. */
export function shared<Given extends unknown[], Answer>(work: (...given: Given) => Promise<Answer>): typeof work {
  let running: Promise<Answer> | undefined
  return (...given) => {
    running ??= work(...given).finally(() => {
      running = undefined
    })
    return running
  }
}
