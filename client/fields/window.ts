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

/** The place that the user has picked on a map since the last call; empty when there is none. */
export function takePickedPlace(): string {
  const place = picked
  picked = ''
  return place
}
