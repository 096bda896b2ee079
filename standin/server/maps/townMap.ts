/*
 * Writes places as text for the records: a point near a town, or a route over three towns. Both
 * look the town up by its name and give an empty text if there is none.
 */
import type { Place } from '../../../kit/maps/maps.ts'
import { company } from '../readCompany.ts'
import type { TownMap } from '../records/recipes.ts'
import { findHeight } from './addresses.ts'
import type { Town } from './town.ts'

const write = ({ lat, lon }: Place): string => `${Number(lat.toFixed(6))}, ${Number(lon.toFixed(6))}`
const findTown = (name: string): Town | undefined => company.towns.find((town) => town.name === name)

/** Up to a kilometre from the middle of the town. */
function positionIn(name: string, part: number): string {
  const town = findTown(name)
  // The same part gives the same point, as it sets both the distance in degrees and the angle in
  // radians.
  const [far, way] = [0.008 * part, part * 1000]
  return town ? `(${write({ lat: town.lat + far * Math.sin(way), lon: town.lon + far * Math.cos(way) })})` : ''
}

/** A day's way from a town to its two neighbours, with the heights. */
function routeFrom(name: string): string {
  const start = findTown(name)
  if (!start) return ''
  const far = ({ lat, lon }: Place): number => Math.hypot(lat - start.lat, (lon - start.lon) * Math.cos((start.lat * Math.PI) / 180))
  // The town itself is at distance 0 and comes first. The list is copied because sort changes it
  // in place.
  const stops = [...company.towns].sort((one, other) => far(one) - far(other)).slice(0, 3)
  return stops.map((town) => `(${write(town)},${findHeight(town).elevation ?? ''})`).join('~')
}

export const townMap: TownMap = { positionIn, routeFrom }
