import { type Cord, type Point, WHGrid } from './WHGrid.ts'

export type Path = readonly Point[]
/** Towards the first row or the last one: there the way crosses to another column. */
type Direction = 'U' | 'D'

/** A stop of the way, as the server describes it. */
export interface LocationNode {
  LOC_ID?: string
  /** From the stop before. */
  FLOW_PATH?: Path
  TOOLTIP_DATA?: string
}

/** How far a way that would lie on the one before is moved out. */
const shift = 5

/** The way from stop to stop through the aisles. Each one on it is drawn in one of three shapes, not point by point. */
export class WHMap extends WHGrid {
  /** The ways counted so far. */
  totalPath = 0
  prevPath?: Path
  /** The last way to another column was moved out. */
  isColHandled = false

  drawWHMapNode(node: LocationNode): void {
    const { LOC_ID = '', FLOW_PATH, TOOLTIP_DATA = '' } = node
    this.drawPickPath(FLOW_PATH)
    delete node.LOC_ID
    delete node.FLOW_PATH
    // Another stop may lie at the same place: what is to be taken there for that one is told, too.
    const before = this.toolTips[LOC_ID.replace(/\s/g, '')]
    this.addToolTipInfo(LOC_ID, before ? `${before}<hr>${TOOLTIP_DATA}` : TOOLTIP_DATA)
    this.setLocationId(LOC_ID)
  }

  drawPickPath(path?: Path): void {
    if (Array.isArray(path)) {
      this.#draw(path)
      this.totalPath++
    }
    this.prevPath = path
  }

  #draw(path: Path): void {
    const isCrossing = this.isCrossingColumn(path)
    const isFirst = this.totalPath === 0
    // The corner is where every way begins.
    if (isFirst && path.at(-1)?.every((number) => number === 0)) return
    if (isFirst) this.totalPath = 1
    if (!isCrossing) {
      if (isFirst) this.drawStartPath(path)
      else this.drawStraightPath(path)
      return
    }
    const collides = !isFirst && Array.isArray(this.prevPath) && this.isColliding(this.prevPath, path)
    this.isColHandled = collides && !this.isColHandled
    const direction = this.getDirection(path)
    this.drawCrossingPath(this.splitPath(path, direction), direction, this.isColHandled)
  }

  isCrossingColumn = (path: Path): boolean => path.some(([column], index) => index > 0 && column !== path[index - 1]![0])

  getDirection(path: Path): Direction {
    const [from = 0, to = 0] = path.map(([, row]) => row)
    const last = this.rows - 1
    return from < to || (from === last && to === last) ? 'D' : 'U'
  }

  splitPath(path: Path, direction: Direction): Point[] {
    const [first, last] = [path[0]!, path.at(-1)!]
    const edge = direction === 'U' ? 0 : this.rows - 1
    return [first, [first[0], edge], [last[0], edge], last]
  }

  isColliding = (one: Path, other: Path): boolean =>
    one.some(([column, row]) => other.some((point) => point[0] === column && point[1] === row))

  drawStartPath(path: Path): void {
    for (const [index, point] of path.slice(1).entries()) this.line(this.#corner(path[index]!), this.#corner(point))
    this.drawPointCount(path[0]!, path.at(-1)!)
  }

  drawStraightPath(path: Path): void {
    this.line(this.#corner(path[0]!), this.#corner(path.at(-1)!))
    this.drawPointCount(path[0]!, path.at(-1)!)
  }

  drawCrossingPath(points: Path, direction: Direction, handleCollision: boolean): void {
    if (points.length !== 4) return
    const [first, before, after, last] = points.map(this.#corner) as [Cord, Cord, Cord, Cord]
    const aside = points[0]!.every((number) => number === 0) ? 0 : (this.locMargin + this.csp) / 2
    const out = (direction === 'D' ? this.cellHeight : 0) + (handleCollision ? (direction === 'D' ? shift : -shift) : 0)
    const way: Cord[] = [first, [first[0] - aside, first[1]], [before[0] - aside, before[1] + out], [after[0], after[1] + out], last]
    for (const [index, place] of way.slice(1).entries()) this.line(way[index]!, place)
    this.drawPointCount(points[0]!, points[3]!)
  }

  drawPointCount(first: Point, last: Point): void {
    for (const [index, point] of [first, last].entries()) {
      this.selectCell(...point)
      this.drawCount(point, this.totalPath + index)
      this.drawPoint(point)
    }
  }

  readonly #corner = ([column, row]: Point): Cord => [this.xCord[column]!, this.yCord[row]!]
}
