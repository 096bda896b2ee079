/** A swipe begins so near to an edge of the screen: anywhere else it belongs to what lies there. */
const zone = 32
/** Who moves further up or down scrolls the page. */
const scroll = 45
/** A shorter swipe leads nowhere. */
const long = 60

/** Where the finger goes: to the "RIGHT" for the page before, to the "LEFT" for the next one. */
export type Direction = 'LEFT' | 'RIGHT'

interface PageSwipe {
  readonly x: number
  readonly y: number
  /** From here back to the start. */
  readonly distance: number
  readonly direction?: Direction
}

/** What a finger means that begins at an edge of the screen; undefined: nothing, or not any more. */
export const SwipeNavigate = {
  onTouchStart(width: number, x: number, y: number): PageSwipe | undefined {
    const isAtEdge = (x > 0 && x < zone) || (x > width - zone && x < width)
    return isAtEdge ? { x, y, distance: 0 } : undefined
  },

  /** Where there is no page, nothing moves. A finger that turns round has changed its mind. */
  onTouchMove(swipe: PageSwipe, x: number, y: number, leads: (direction: Direction) => boolean): PageSwipe | undefined {
    if (Math.abs(y - swipe.y) > scroll) return undefined
    const distance = swipe.x - x
    const direction = distance > 0 ? 'LEFT' : 'RIGHT'
    if (!distance || !leads(direction)) return swipe
    return swipe.direction && swipe.direction !== direction ? undefined : { ...swipe, distance, direction }
  },

  onTouchEnd: ({ distance, direction }: PageSwipe): Direction | undefined => (Math.abs(distance) >= long ? direction : undefined),
}

interface Pages {
  /** Whether there is a page in that direction. */
  leads(direction: Direction): boolean
  go(direction: Direction): void
}

/** Lets a finger push a page aside, to the one before or behind it. */
export function listenToPageSwipes(page: HTMLElement, { leads, go }: Pages, until: AbortSignal): void {
  let swipe: PageSwipe | undefined
  const follow = (next: PageSwipe | undefined): void => {
    swipe = next
    page.style.transition = next ? 'none' : 'transform var(--quick)'
    page.style.transform = next?.distance ? `translateX(${-next.distance}px)` : ''
  }
  const listen = (name: 'touchstart' | 'touchmove' | 'touchend' | 'touchcancel', hear: (touch: Touch, target: Node) => void): void => {
    const onTouch = ({ changedTouches: [touch], target }: TouchEvent): void => hear(touch!, target as Node)
    addEventListener(name, onTouch, { passive: true, signal: until })
  }
  listen('touchstart', ({ clientX, clientY }, target) => {
    // A popup over the page has its own edges.
    const isHere = page.contains(target) || target.contains(page)
    swipe = isHere ? SwipeNavigate.onTouchStart(innerWidth, clientX, clientY) : undefined
  })
  listen('touchmove', ({ clientX, clientY }) => {
    if (swipe) follow(SwipeNavigate.onTouchMove(swipe, clientX, clientY, leads))
  })
  listen('touchend', () => {
    const direction = swipe && SwipeNavigate.onTouchEnd(swipe)
    if (swipe) follow(undefined)
    if (direction) go(direction)
  })
  listen('touchcancel', () => swipe && follow(undefined))
}
