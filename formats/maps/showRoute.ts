import type { Pin, StreetMap } from '../../kit/maps/StreetMap.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'
import { text } from '../texts.ts'
import type { Route } from './Route.ts'
import type { Stop } from './routeText.ts'

/** Near enough for a day's way, and for the towns on it. */
export const wayZoom = 9

/** The places of a route with their numbers, and the way from one to the next. With a `route` the newest place can be dragged. */
export function showRoute(map: StreetMap, stops: readonly (Stop & { name?: string })[], route?: Route): void {
  const pins = stops.flatMap((stop, index): Pin[] => {
    const { place } = stop
    const name = stop.name ? `${index + 1}, ${stop.name}` : fillIn(text.place, index + 1)
    const move = route && stop === route.newest ? route.move.bind(route) : undefined
    return place ? [{ ...place, name, label: String(index + 1), move }] : []
  })
  map.showLine(pins)
  map.showPins(pins)
}
