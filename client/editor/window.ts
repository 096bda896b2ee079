/** Takes something from the page that a script has left there; nothing when there is none. */
export function takeFromPage(name: string): unknown {
  const found: unknown = Reflect.get(window, name)
  Reflect.deleteProperty(window, name)
  return found
}
