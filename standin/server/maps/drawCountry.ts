/*
 * Draws the map as seen from far away, as SVG markup for one window. `drawCountry` projects coasts
 * and towns into the window's pixels, and `drawRoads`, `drawWoods` and `named` work with these
 * positions. What is drawn must not depend on where the window lies, since neighbouring tiles have
 * to meet: roads and names are settled among all towns, and woods come from the numbers of their
 * square.
 */
import type { Place } from '../../../kit/maps/maps.ts'
import { escapeMarkup } from '../../../kit/texts/fillTemplate.ts'
import { chance, type Point, project, type Town } from './town.ts'
import { tone, toPath, type View } from './view.ts'

type PlacedTown = Town & { at: Point }

/** Each town has a road to its three nearest neighbours, bent a little. */
function drawRoads(towns: readonly PlacedTown[]): string {
  const far = (one: PlacedTown, other: PlacedTown): number => Math.hypot(one.at[0] - other.at[0], one.at[1] - other.at[1])
  const roads = towns.flatMap((town) =>
    towns
      .filter((other) => other !== town)
      .sort((one, other) => far(one, town) - far(other, town))
      .slice(0, 3)
      .map((neighbour) => {
        // Ordered from west to east, so that two towns which choose each other give the same text
        // and the Set below keeps one road.
        const [a, b] = [town.at, neighbour.at].sort((one, other) => one[0] - other[0]) as [Point, Point]
        const [dx, dy] = [b[0] - a[0], b[1] - a[1]]
        // The two bends lie on opposite sides of the straight line: from [0, 0] to [100, 0] they
        // are [30, 10] and [70, -8].
        const bends = [a[0] + dx * 0.3 - dy * 0.1, a[1] + dy * 0.3 + dx * 0.1, a[0] + dx * 0.7 + dy * 0.08, a[1] + dy * 0.7 - dx * 0.08]
        return `M${a.map(Math.round)}C${[...bends, ...b].map(Math.round).join(' ')}`
      }),
  )
  return [...new Set(roads)].join('')
}

/** Where names would cover each other, the first town on the list has its name. */
function named(towns: readonly PlacedTown[]): PlacedTown[] {
  const free: PlacedTown[] = []
  for (const town of towns)
    if (free.every(({ at }) => Math.abs(at[0] - town.at[0]) > 90 || Math.abs(at[1] - town.at[1]) > 16)) free.push(town)
  return free
}

const square = 0.09
/** Woods: a chance of one in each square of so many degrees; from very far away they would be dots. */
function drawWoods({ zoom, left, width, height }: View, place: (spot: Place) => Point): string {
  if (zoom < 7) return ''
  const woods: string[] = []
  // Squares in a pixel: at zoom 8 about 0.061, so a window of 1000 pixels spans some 61 squares.
  const across = 360 / (256 * 2 ** zoom) / square
  // Squares are counted from the meridian of Greenwich, pixels from 180 degrees west, hence the
  // 2000 squares taken off.
  const west = left * across - 180 / square
  for (let i = Math.floor(west) - 1; i < west + width * across + 1; i++)
    for (let j = 380; j < 790; j++) {
      if (chance(i, j, 41) > 0.16) continue
      const [x, y] = place({ lat: (j + chance(i, j, 42)) * square, lon: (i + chance(i, j, 43)) * square })
      // The margin keeps woods that reach in from outside. At zoom 11 the largest extends 4 * 14 *
      // 1.2 * 0.8, about 54 pixels, up or down.
      if (y < -60 || y > height + 60) continue
      const size = 2 ** (zoom - 9) * (5 + 9 * chance(i, j, 44))
      const outline = Array.from({ length: 9 }, (_, n): Point => {
        const out = size * (0.7 + 0.5 * chance(i, j, n, 45))
        // Nine corners, 0.698 being a ninth of a full turn; each has its own distance from the
        // middle, which makes the edge uneven.
        return [x + out * 1.3 * Math.cos(n * 0.698), y + out * 0.8 * Math.sin(n * 0.698)]
      })
      woods.push(toPath(outline))
    }
  return woods.join('')
}

/** From far away: coasts, woods, towns and the roads between neighbours. `land` are the outlines of islands and continents. */
export function drawCountry(view: View, towns: readonly Town[], land: readonly (readonly Place[])[]): string {
  const { zoom, left, top, width, height } = view
  const place = (spot: Place): Point => {
    const [x, y] = project(spot, zoom)
    return [x - left, y - top]
  }
  const coasts = land.flatMap((ring) => {
    const points: Point[] = []
    for (const spot of ring) {
      const [x, y] = place(spot)
      // Points far outside are pulled to at most one window's size beyond the edges, where they
      // fall together and the next check drops them.
      const point = [Math.min(Math.max(x, -width), 2 * width), Math.min(Math.max(y, -height), 2 * height)] as const
      const last = points.at(-1)
      if (!last || Math.hypot(last[0] - point[0], last[1] - point[1]) > 1.2) points.push(point)
    }
    // Islands that shrink to three points or fewer disappear.
    return points.length > 3 ? toPath(points) : []
  })
  const placed = towns.map((town) => ({ ...town, at: place(town) }))
  const roads = drawRoads(placed)
  const woods = drawWoods(view, place)
  const size = 2 ** (zoom - 8) * 2.2
  const isSeen = ({ at: [x, y] }: PlacedTown): boolean => x > -90 && y > -30 && x < width + 90 && y < height + 30
  const seen = placed.filter(isSeen)
  const grounds = seen.map(({ at: [x, y] }) => `<ellipse cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" rx="${size * 2.2}" ry="${size * 1.7}"/>`)
  // Chosen among all towns before the unseen are left out; the other way round, a name could stand
  // in one tile and be missing in the next.
  const names = named(placed)
    .filter(isSeen)
    .map(({ name, at: [x, y] }) => `<text x="${x.toFixed(1)}" y="${(y + 18).toFixed(1)}">${escapeMarkup(name)}</text>`)
  // The land is also the clip for woods, grounds and roads, which therefore end at the coast.
  // Names stand outside that group and may run over water.
  return `<path id="land" fill="${tone.land}" stroke="${tone.line}" stroke-width="1.5" stroke-linejoin="round" d="${coasts.join('')}"/>
<clipPath id="on-land"><use href="#land"/></clipPath>
<g clip-path="url(#on-land)"><path fill="${tone.park}" stroke="${tone.park}" stroke-width="8" stroke-linejoin="round" d="${woods}"/>
<g fill="${tone.house}">${grounds.join('')}</g>
<g fill="none" stroke-linecap="round"><path stroke="${tone.line}" stroke-width="5" d="${roads}"/><path stroke="${tone.street}" stroke-width="3" d="${roads}"/></g></g>
<g class="words">${names.join('')}</g>`
}
