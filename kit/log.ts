let wanted = false

/** The one switch of all debug lines. */
export const showDebugLines = (on: boolean): void => {
  wanted = on
}

/** A line for those who look into the client while it runs; a long one is only made then. Never a password, a code or a reply that holds one. */
export const debug = (line: string | (() => string)): void => {
  if (wanted) console.log(typeof line === 'string' ? line : line())
}

export const errorText = (error: unknown): string => (error instanceof Error ? error.message : String(error))

/** Runs `work`; what goes wrong in it ends here: a line in the log, and `say` where the user must know. */
export function logged<T>(name: string, method: string, work: () => T, say?: (error: string) => void): T | undefined {
  const failed = (error: unknown): undefined => {
    console.error(`Exception in ${name} :: ${method}() : ${errorText(error)}`)
    say?.(errorText(error))
  }
  try {
    const result = work()
    return result instanceof Promise ? (result.catch(failed) as T) : result
  } catch (error) {
    return failed(error)
  }
}
