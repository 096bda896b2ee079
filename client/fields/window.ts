import { offer } from '../../kit/window.ts'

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
