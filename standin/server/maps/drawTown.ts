/*
 * Turns the plan of a town into SVG for one view of the map. Positions start as pixels around the
 * middle of the town at townZoom, and one function scales and shifts them into the view. A loop
 * over the net sorts its blocks into ground, blocks, parks and houses and gathers street names;
 * the strings are then joined in painting order, since later shapes cover earlier ones. Chance
 * hangs only on the town's seed and on places in the net, so neighbouring views agree on what they
 * share.
 */
import { block, chance, type Point, planTown, project, reach, type Town, townZoom } from './town.ts'
import { tone, toPath, type View } from './view.ts'

/** The sides of a block moved inwards: what is left between two blocks is the street. */
function shrink(corners: readonly Point[], by: readonly number[]): Point[] {
  // Each side becomes a point and a direction, moved along (-dy, dx). That points inwards only if
  // the corners go clockwise on the screen, where y grows downwards.
  const sides = corners.map(([x, y], n) => {
    const [nextX, nextY] = corners[(n + 1) % corners.length]!
    const length = Math.hypot(nextX - x, nextY - y)
    const [dx, dy] = [(nextX - x) / length, (nextY - y) / length]
    return [x - dy * by[n]!, y + dx * by[n]!, dx, dy] as const
  })
  // A new corner is where a moved side meets the one before it; at(-1) closes the ring, so corners
  // keep their numbers. A square from 0 to 165, moved by 9, gets (9, 9) as its first corner.
  return sides.map(([x, y, dx, dy], n) => {
    const [x0, y0, dx0, dy0] = sides.at(n - 1)!
    const far = ((x - x0) * dy - (y - y0) * dx) / (dx0 * dy - dy0 * dx)
    return [x0 + dx0 * far, y0 + dy0 * far]
  })
}

/** Houses stand along the streets, back to back around a yard. */
function drawHouses(corners: readonly Point[], seed: number, scale: number): string[] {
  return corners.flatMap((from, side) => {
    const to = corners[(side + 1) % corners.length]!
    const length = Math.hypot(to[0] - from[0], to[1] - from[1])
    const [dx, dy] = [(to[0] - from[0]) / length, (to[1] - from[1]) / length]
    // Odd sides keep 22 free at both ends, because the houses of the even sides reach up to 22
    // deep there.
    const ends = side % 2 ? 22 * scale : 0
    // At scale 1 a side of 141 gets 5 houses of 28.2 if it is even, and 4 of 24.25 if it is odd.
    const count = Math.max(1, Math.round((length - 2 * ends) / (27 * scale)))
    const width = (length - 2 * ends) / count
    return Array.from({ length: count }, (_, n) => {
      // An odd side shorter than its two free ends has a negative width and drops out here as
      // well.
      if (width < 8 * scale || chance(seed, side, n) < 0.13) return ''
      const [start, end, depth] = [ends + n * width, ends + (n + 1) * width, (15 + 7 * chance(seed, side, n, 5)) * scale]
      const at = (along: number, deep: number): Point => [from[0] + dx * along - dy * deep, from[1] + dy * along + dx * deep]
      return toPath([at(start, 0), at(end, 0), at(end, depth), at(start, depth)])
    })
  })
}

/** A street's name lies along it, and never on its head. */
function drawName([x, y]: Point, [toX, toY]: Point, word: string): string {
  const angle = (Math.atan2(toY - y, toX - x) * 180) / Math.PI
  // Keeps the angle within 90 degrees either way: 120 becomes -60, and -135 becomes 45.
  const upright = angle > 90 ? angle - 180 : angle < -90 ? angle + 180 : angle
  const middle = `${((x + toX) / 2).toFixed(1)} ${((y + toY) / 2).toFixed(1)}`
  return `<text transform="translate(${middle}) rotate(${upright.toFixed(1)})" dy="4.5">${word}</text>`
}

/** Blocks, parks, houses, a river and the names of the streets. */
export function drawTown(town: Town, { zoom, left, top, width, height }: View): string {
  const scale = 2 ** (zoom - townZoom)
  const [middleX, middleY] = project(town, zoom)
  const place = ([x, y]: Point): Point => [middleX + x * scale - left, middleY + y * scale - top]
  // Blocks are tested by their corners alone, so the margin grows with the scale: 340 pixels at
  // zoom 17.
  const edge = 250 * scale + 90
  const isSeen = ([x, y]: Point): boolean => x > -edge && y > -edge && x < width + edge && y < height + edge
  const plan = planTown(town)
  const [ground, blocks, parks, houses]: string[][] = [[], [], [], []]
  const names: [Point, Point, string][] = []
  // Below townZoom streets shrink more slowly than blocks: at zoom 15 half a main street is 5.5
  // pixels, not 3.75.
  const half = (n: number): number => (plan.isMain(n) ? 15 : 9) * Math.max(scale, scale ** 0.72)
  for (let i = -reach; i < reach; i++)
    for (let j = -reach; j < reach; j++) {
      // A long block takes in the column after it, so that column is passed over. The plan never
      // has two long ones in a row.
      if (!plan.isBuilt(i, j) || plan.isLong(i - 1, j)) continue
      const next = plan.isLong(i, j) ? i + 2 : i + 1
      const corners = [plan.node(i, j), plan.node(next, j), plan.node(next, j + 1), plan.node(i, j + 1)].map(place)
      if (!corners.some(isSeen)) continue
      ground!.push(toPath(corners))
      // The sides run along row j, column next, row j + 1 and column i; the widths must keep that
      // order.
      const inner = shrink(corners, [half(j), half(next), half(j + 1), half(i)])
      const isPark = chance(plan.seed, i, j, 21) < 0.07
      ;(isPark ? parks! : blocks!).push(toPath(inner))
      // The factor 97 is larger than the span of j, so no two blocks of a town share a seed for
      // their houses.
      if (!isPark && zoom >= 16) houses!.push(...drawHouses(shrink(inner, Array(4).fill(3 * scale)), plan.seed + i * 97 + j, scale))
      const isNamed = zoom >= 16 || (zoom === 15 && (plan.isMain(i) || plan.isMain(j)))
      if (!isNamed) continue
      const [corner, along, , down] = corners
      // Blocks with an even i + j can name their column, the others their row, so none names both.
      // The 40 keeps the sums positive: a negative remainder would never equal 1.
      if ((j + 40 + (i & 1)) % 2 === 0 && (zoom > 15 || plan.isMain(i))) names.push([corner!, down!, plan.street('column', i)])
      if ((i + 40 + (j & 1)) % 2 === 1 && (zoom > 15 || plan.isMain(j))) names.push([corner!, along!, plan.street('row', j)])
    }
  const river = plan.river.map(place)
  const isReadable = ([from, to, word]: (typeof names)[0]): boolean => {
    const [x, y] = [(from[0] + to[0]) / 2, (from[1] + to[1]) / 2]
    const isWet = river.some((spot) => Math.hypot(spot[0] - x, spot[1] - y) < 95 * scale)
    // "Mill Lane" needs 87 pixels: more than the 82.5 of a plain block at zoom 16, less than its
    // 165 at zoom 17.
    return !isWet && Math.hypot(to[0] - from[0], to[1] - from[1]) >= word.length * 7 + 24
  }
  // Goes well beyond reach, so that the roads run on out of the town.
  const along = Array.from({ length: 81 }, (_, n) => n - 40)
  const roads = [-10, 0, 10]
    .flatMap((n) => [along.map((j) => plan.node(n, j)), along.map((i) => plan.node(i, n))])
    .map((road) => toPath(road.map(place), 'open'))
    .join('')
  // The water covers the main columns, so their stretch from row 1 to row 5 is drawn once more on
  // top of it.
  const bridges = [-15, -10, -5, 0, 5, 10, 15]
    .map((i) =>
      toPath(
        [1, 2, 3, 4, 5].map((j) => place(plan.node(i, j))),
        'open',
      ),
    )
    .join('')
  const water = toPath(river, 'open')
  const road = (2 * half(0)).toFixed(1)
  return `<g fill="none"><path stroke="${tone.line}" stroke-width="${+road + 2}" d="${roads}"/><path stroke="${tone.street}" stroke-width="${road}" d="${roads}"/></g>
<path fill="${tone.street}" stroke="${tone.street}" stroke-width="${(16 * scale).toFixed(1)}" d="${ground!.join('')}"/>
<path fill="${tone.land}" stroke="${tone.line}" d="${blocks!.join('')}"/>
<path fill="${tone.house}" stroke="${tone.line}" d="${houses!.join('')}"/>
<path fill="${tone.park}" d="${parks!.join('')}"/>
<g fill="none"><path stroke="${tone.street}" stroke-width="${(112 * scale).toFixed(1)}" d="${water}"/>
<path stroke="${tone.water}" stroke-width="${(78 * scale).toFixed(1)}" d="${water}"/>
<path stroke="${tone.street}" stroke-width="${road}" d="${bridges}"/></g>
<g class="words">${names
    .filter(isReadable)
    .map((name) => drawName(...name))
    .join('')}</g>`
}

/** How far a town reaches, in pixels at that zoom. */
export const townReach = (zoom: number): number => reach * block * 1.2 * 2 ** (zoom - townZoom)
