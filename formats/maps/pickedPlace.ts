/** What the map of the open popup says: a position, or all places of a route. */
let picked = ''

/** Maps tell it here, and so may scripts of the page: Done takes what came last. */
export const setLatlong = (place: unknown): void => {
  picked = String(place)
}

/** The place that has been picked since the last call; empty when there is none. */
export function takePickedPlace(): string {
  const place = picked
  picked = ''
  return place
}
