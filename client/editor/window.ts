/** Takes something from the page that a script has left there; nothing when there is none. */
export function takeFromPage(name: string): unknown {
  const found: unknown = Reflect.get(window, name)
  Reflect.deleteProperty(window, name)
  return found
}

/** Scripts of the page read there which field the user is in. */
export const setCurrentFocusField = (field: string): void => void Object.assign(window, { currentFocusField: field })
