import type { Place } from '../../kit/maps/maps.ts'
import { fillIn } from '../../kit/texts/fillIn.ts'
import { text } from '../texts.ts'
import { readPlace, writeDegrees } from './positionText.ts'

/** A place of a route. */
export interface Stop {
  /** Undefined for an entry that can't be read: it is listed as it stands. */
  place?: Place
  /** In metres, as the service has written it; empty as long as it isn't known. */
  height: string
  /** Its entry in the value, as long as nobody has moved it. */
  entry?: string
}

function readStop(entry: string): Stop {
  const [latitude, longitude, ...height] = entry.replace(')', '').replace('(', '').split(',')
  return { entry, place: readPlace(latitude, longitude), height: height.join(',').trim() }
}

/** "(55.676, 12.568,9)~(55.456, 12.182,3)". A route with one place is none. */
export function readRoute(value: string): Stop[] {
  const entries = value.split('~')
  return entries.length > 1 ? entries.map(readStop) : []
}

const writeStop = ({ entry, place, height }: Stop): string => entry ?? (place ? `(${writeDegrees(place)},${height})` : '')
export const writeRoute = (stops: readonly Stop[]): string => stops.map(writeStop).join('~')

const list = new Intl.ListFormat(text.locale)

/** What a form says of it: "3 places at 9, 3 and 41 m". */
export function routeWords(value: string): string {
  const stops = readRoute(value)
  if (!stops.length) return value
  const heights = stops.map(({ height }) => Math.round(Number.parseFloat(height)))
  const count = fillIn(text.places, stops.length)
  return heights.some(Number.isNaN) ? count : `${count}${fillIn(text.atHeights, list.format(heights.map(String)))}`
}
