let picked: string | undefined

/** Scripts of the page say what has been picked on the map of the open popup. */
export const setLatlong = (place: unknown): void => {
  picked = String(place)
}

/** What was said last, once. */
export function takePickedPlace(): string | undefined {
  const place = picked
  picked = undefined
  return place
}
