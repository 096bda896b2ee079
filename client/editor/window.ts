/** Takes a value off the page that a script has left there under this name; undefined when there is none. */
export function takeFromPage(name: string): unknown {
  const found: unknown = Reflect.get(window, name)
  Reflect.deleteProperty(window, name)
  return found
}

/** Tells scripts of the page which field the user is in. */
export const setCurrentFocusField = (field: string): void => void Object.assign(window, { currentFocusField: field })
