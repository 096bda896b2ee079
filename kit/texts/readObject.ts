/** The object that a JSON text holds; nothing where it holds something else, or isn't JSON. */
export function readObject(json: string): Record<string, unknown> | undefined {
  try {
    const value: unknown = JSON.parse(json)
    return value instanceof Object && !Array.isArray(value) ? (value as Record<string, unknown>) : undefined
  } catch {
    return undefined
  }
}

/** The list that a JSON text holds; an empty one where it holds something else, or isn't JSON. */
export function readArray(json = ''): unknown[] {
  try {
    const value: unknown = JSON.parse(json || '[]')
    return Array.isArray(value) ? value : []
  } catch {
    return []
  }
}
