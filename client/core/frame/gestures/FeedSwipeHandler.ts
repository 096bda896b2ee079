/** How far a finger moves before it drags. */
const begin = 10
/** Who moves further up or down scrolls the list. */
const scroll = 30
/** A strip that was pulled out further stays open when it is let go. */
const snap = 20
const buttonWidth = 60

export type Side = 'left' | 'right'

/** What shows of the buttons on one side of a row; armed, the outermost runs as soon as the finger lets go. */
export interface Strip {
  side: Side
  width: number
  isArmed: boolean
}

/** How many buttons a row has on its sides, and how wide it is. */
interface SwipedRow extends Record<Side, number> {
  width: number
}

export interface Swipe {
  readonly row: SwipedRow
  readonly x: number
  readonly y: number
  readonly isDragging: boolean
  readonly strip?: Strip
}

/** A finger that has pulled further than this runs the outermost action: further than any strip opens, and never by accident. */
const fullSwipe = ({ left, right, width }: SwipedRow): number => Math.max(0.6 * width, (Math.max(left, right) + 1) * buttonWidth)

/** What a finger on a row of a list means. */
export const FeedSwipeHandler = {
  onTouchStart: (row: SwipedRow, x: number, y: number): Swipe => ({ row, x, y, isDragging: false }),

  /** The swipe with the finger here; undefined when the finger scrolls the list, and an open strip closes. */
  onTouchMove(swipe: Swipe, x: number, y: number): Swipe | undefined {
    if (Math.abs(y - swipe.y) > scroll) return undefined
    const distance = Math.abs(x - swipe.x)
    if (distance <= begin) return swipe
    const side: Side = x > swipe.x ? 'left' : 'right'
    const isArmed = distance > fullSwipe(swipe.row)
    const strip = swipe.row[side] ? { side, isArmed, width: isArmed ? distance : distance - begin } : undefined
    return { ...swipe, isDragging: true, strip }
  },

  /** The strip that stays open, or the side whose outermost action is to run. */
  onTouchEnd({ row, x: start, y: top, isDragging }: Swipe, x: number, y: number): { strip?: Strip; run?: Side } {
    const distance = Math.abs(x - start)
    const side: Side = x > start ? 'left' : 'right'
    if (!isDragging || !row[side] || Math.abs(y - top) > scroll || distance <= snap) return {}
    return distance > fullSwipe(row) ? { run: side } : { strip: { side, isArmed: false, width: row[side] * buttonWidth } }
  },
}
