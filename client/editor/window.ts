import { offer } from '../../kit/window.ts'

/** Takes something from the page that a script has left there; nothing when there is none. */
export function takeFromPage(name: string): unknown {
  const found: unknown = Reflect.get(window, name)
  Reflect.deleteProperty(window, name)
  return found
}

/** Scripts of the page read there which field the user is in. */
export const setCurrentFocusField = (field: string): void => void Object.assign(window, { currentFocusField: field })

/** What the map of the open popup says: a position, or all places of a route. */
let picked = ''
offer(
  {
    setLatlong(place: unknown) {
      picked = String(place)
    },
  },
  { scriptsOnly: true },
)

/** What the user has picked on a map since it was asked last; empty when nothing. */
export function takePickedPlace(): string {
  const place = picked
  picked = ''
  return place
}
