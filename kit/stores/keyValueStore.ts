/** The web view's own store; a page that has none, or isn't allowed to use it, keeps its values while it lives. */
function findStore(): Storage | undefined {
  try {
    return globalThis.localStorage ?? undefined
  } catch {
    return undefined
  }
}

const store = findStore()
const memory = new Map<string, string>()

/** Named texts that can be read at once. */
export const keyValueStore = {
  /** Whether its values outlive the page. */
  lasting: store !== undefined,
  get length(): number {
    return store?.length ?? memory.size
  },
  key: (index: number): string | null => (store ? store.key(index) : ([...memory.keys()][index] ?? null)),
  keys: (): string[] => (store ? Array.from({ length: store.length }, (_, index) => store.key(index) ?? '') : [...memory.keys()]),
  get: (key: string): string | null => (store ? store.getItem(key) : (memory.get(key) ?? null)),
  /** False when there was no room for it; the value from before is still there then. */
  set(key: string, value: string, failed?: (error: unknown) => void): boolean {
    try {
      if (store) store.setItem(key, value)
      else memory.set(key, value)
      return true
    } catch (error) {
      failed?.(error)
      return false
    }
  },
  remove(key: string): void {
    if (store) store.removeItem(key)
    else memory.delete(key)
  },
}
