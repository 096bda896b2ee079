const offered = new Set<string>()

/** Puts functions on the page for others to call: page scripts, the native side, the server's markup. */
export function offer(functions: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(functions)) {
    if (offered.has(name)) throw new Error(`The page already offers "${name}".`)
    offered.add(name)
    Object.assign(window, { [name]: value })
  }
}

/** Whether markup from the server may call it. */
export const isOffered = (name: string): boolean => offered.has(name)

/** A function that the page has, found by its path ("plugins.safe.encrypt"). */
export function onPage<F extends (...given: never[]) => unknown>(path: string): F | undefined {
  let owner: unknown = window
  let found: unknown = window
  for (const name of path.split('.')) {
    owner = found
    found = (owner as Record<string, unknown> | undefined)?.[name]
  }
  return typeof found === 'function' ? (found.bind(owner) as F) : undefined
}
