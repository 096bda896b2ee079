/** Each name that was offered, and whether markup may call it. */
const offered = new Map<string, boolean>()

/**
 * Puts functions on the page for others to call: page scripts, the native side, the server's markup. What would do harm in the
 * hands of somebody whose text has come into a record is for scripts only.
 */
export function offer(functions: Record<string, unknown>, { scriptsOnly = false } = {}): void {
  for (const [name, value] of Object.entries(functions)) {
    if (offered.has(name)) throw new Error(`The page already offers "${name}".`)
    offered.set(name, !scriptsOnly)
    Object.assign(window, { [name]: value })
  }
}

/** Whether markup from the server may call it. */
export const isOffered = (name: string): boolean => offered.get(name) === true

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

/** The language of the page that holds this one in a frame, or of this one itself. */
export function pageLanguage(): string {
  for (const one of [window.parent, window]) {
    try {
      const { zynnavigator } = one as { zynnavigator?: { language?: string } }
      if (zynnavigator) return zynnavigator.language ?? ''
    } catch {
      // A page of another server says nothing.
    }
  }
  return 'en-US'
}
