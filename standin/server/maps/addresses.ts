/*
 * Answers a map's questions about addresses, search words and heights from the invented towns of
 * the company. Addresses and streets come from the stretches of a town's plan, which `stretchesOf`
 * works out once per town and keeps. Plans count pixels at `townZoom` from the middle of their
 * town, so places are projected and shifted before they are compared, and shifted back for an
 * answer. Heights need no plan, only the distances to the towns.
 */
import type { Place } from '../../../kit/maps/maps.ts'
import { plainText, readWords } from '../../../kit/texts/plainText.ts'
import type { Answers } from '../answers.ts'
import { company } from '../readCompany.ts'
import { townReach } from './drawTown.ts'
import { type Plan, type Point, placeOf, planTown, project, reach, type Town, townZoom, type Way } from './town.ts'

/** A street between two crossings. */
interface Stretch {
  street: string
  /** Of the first house. */
  number: number
  from: Point
  to: Point
}

const stretch = (plan: Plan, way: Way, i: number, j: number): Stretch => {
  const [at, along] = way === 'column' ? [i, j] : [j, i]
  const to = way === 'column' ? plan.node(i, j + 1) : plan.node(i + 1, j)
  // Eight numbers belong to each stretch, counted by its distance from the middle: `along` -3
  // gives |-3| * 8 + 1 = 25, and the stretch has 25 to 32.
  return { street: plan.street(way, at), number: Math.abs(along) * 8 + 1, from: plan.node(i, j), to }
}

/**
 * Kept by the town object itself and shared by all callers, who must not reorder the list.
 */
const stretches = new Map<Town, Stretch[]>()
/** Those in the middle of the town come last. */
function stretchesOf(town: Town): Stretch[] {
  const known = stretches.get(town)
  if (known) return known
  const plan = planTown(town)
  const all: Stretch[] = []
  for (let i = -reach; i < reach; i++)
    for (let j = -reach; j < reach; j++) {
      if (!plan.isBuilt(i, j)) continue
      all.push(stretch(plan, 'row', i, j))
      if (!plan.isLong(i - 1, j)) all.push(stretch(plan, 'column', i, j))
    }
  // `findPlaces` relies on this order: its Map keeps the last stretch of each street name, which
  // is the one nearest to the middle.
  all.sort((one, other) => Math.hypot(...other.from) - Math.hypot(...one.from))
  stretches.set(town, all)
  return all
}

/** How far a point lies from a stretch, and where beside it: 0 at its beginning, 1 at its end. */
function beside({ from, to }: Stretch, [x, y]: Point): { far: number; at: number } {
  const [dx, dy] = [to[0] - from[0], to[1] - from[1]]
  // Held between 0 and 1, so a point past an end is measured to that end. From [0, 0] to [10, 0],
  // the point [12, 5] gives 1.2, held at 1, and a distance of about 5.4. Both ends must differ, or
  // this divides by zero.
  const at = Math.min(Math.max(((x - from[0]) * dx + (y - from[1]) * dy) / (dx * dx + dy * dy), 0), 1)
  return { far: Math.hypot(from[0] + dx * at - x, from[1] + dy * at - y), at }
}

const address = (found: string, { lat, lon }: Place) => ({
  lat: Number(lat.toFixed(6)),
  lon: Number(lon.toFixed(6)),
  display_name: found,
})

/** The next house of the town around a place; nothing in the open country. */
function findAddress(place: Place): object {
  const [x, y] = project(place, townZoom)
  const seenFrom = (town: Town): Point => {
    const [middleX, middleY] = project(town, townZoom)
    return [x - middleX, y - middleY]
  }
  // The first town in reach is taken, even if another is nearer.
  const town = company.towns.find((one) => Math.hypot(...seenFrom(one)) < townReach(townZoom))
  if (!town) return {}
  const near = stretchesOf(town).map((one) => ({ ...one, ...beside(one, seenFrom(town)) }))
  // Without a starting value `reduce` throws on an empty list, so each town needs at least one
  // stretch.
  const { street, number, at } = near.reduce((nearest, one) => (one.far < nearest.far ? one : nearest))
  // Half way along a stretch that begins at 25 this is 25 + 3 = 28. The place in the answer is the
  // one asked for, not that of the house.
  return address(`${street} ${number + Math.floor(at * 7)}, ${town.name}`, place)
}

const longest = 10

/** Towns and streets in whose names all words stand. */
function findPlaces(text: string): object[] {
  const words = readWords(text)
  const isMeant = (name: string): boolean => words.every((word) => plainText(name).includes(word))
  const towns = company.towns.filter(({ name }) => isMeant(name))
  const streets = company.towns.flatMap((town) => {
    const [middleX, middleY] = project(town, townZoom)
    const named = new Map(stretchesOf(town).map((one) => [`${one.street}, ${town.name}`, one]))
    // Street names end in the town's name, so a search for the town alone would match all its
    // streets; then only the town is given.
    return [...named]
      .filter(([name]) => isMeant(name) && !towns.includes(town))
      .map(([name, { from, to }]) => {
        const middle = [middleX + (from[0] + to[0]) / 2, middleY + (from[1] + to[1]) / 2] as const
        return address(name, placeOf(middle, townZoom))
      })
  })
  // `every` is true for no words at all, so an empty search would find everything without this
  // check.
  return words.length ? [...towns.map((town) => address(town.name, town)), ...streets].slice(0, longest) : []
}

const [metresADegree, farOut] = [111_000, 150_000]

/** Between towns the land rises evenly; far from all of them there is sea. */
export function findHeight(place: Place): { elevation?: number } {
  const far = ({ lat, lon }: Place): number =>
    Math.hypot(lat - place.lat, (lon - place.lon) * Math.cos((place.lat * Math.PI) / 180)) * metresADegree
  // Adding 1 avoids a division by zero in the town itself. Heights of 100 and 200 at 9 and 19
  // metres weigh 0.01 and 0.0025, which gives 1.5 / 0.0125 = 120.
  const near = company.towns.map((town) => ({ height: town.height, weight: 1 / (far(town) + 1) ** 2 }))
  if (near.every(({ weight }) => weight < 1 / farOut ** 2)) return {}
  const sum = (value: (town: (typeof near)[0]) => number): number => near.reduce((all, town) => all + value(town), 0)
  return { elevation: Number((sum(({ height, weight }) => height * weight) / sum(({ weight }) => weight)).toFixed(1)) }
}

/** What a map asks for beside its streets, as map services answer. */
export const addresses: Answers = {
  'maps/address': ({ values: { lat, lon } }) => JSON.stringify(findAddress({ lat: Number(lat), lon: Number(lon) })),
  'maps/height': ({ values: { lat, lon } }) => JSON.stringify(findHeight({ lat: Number(lat), lon: Number(lon) })),
  'maps/search': ({ values: { q = '' } }) => JSON.stringify(findPlaces(q)),
}
