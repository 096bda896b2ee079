/** How near to the divider a touch begins, and how far it may wander up or down. */
const reach = 45
/** A drag that is shorter changes nothing. */
const long = 100
/** A finger that rests or taps moves this much. */
const jitter = 10

/** A touch that may become a drag of the divider, or is one. */
interface Drag {
  /** Where the divider was: 0 while the menu is hidden. */
  readonly handle: number
  readonly x: number
  readonly y: number
  readonly isDragging: boolean
}

/** What a touch near the divider of the split panel means; undefined: nothing, the touch is the page's own. */
export const SwipeTouch = {
  onTouchStart(handle: number, x: number, y: number): Drag | undefined {
    return Math.abs(x - handle) <= reach ? { handle, x, y, isDragging: false } : undefined
  },

  onTouchMove(drag: Drag, x: number, y: number): Drag | undefined {
    // An open menu can only be pushed away from inside: what begins beyond it is a swipe of a row.
    const isBeyond = drag.handle > 0 && Math.max(x, drag.x) > drag.handle + 1
    if (isBeyond || Math.abs(y - drag.y) > reach) return undefined
    return { ...drag, isDragging: drag.isDragging || Math.abs(x - drag.x) > jitter }
  },

  /** Whether the drag shows a hidden menu, or hides an open one. */
  onTouchEnd({ handle, x: start, isDragging }: Drag, x: number): boolean {
    return isDragging && Math.abs(x - start) >= long && (handle === 0 || x <= handle)
  },
}

interface Divider {
  /** Where the divider stands, in pixels; `NaN` while there is nothing to divide. */
  position(): number
  /** Moves the divider under the finger; undefined moves it back to where it belongs. */
  follow(x: number | undefined): void
  toggle(): void
}

/** Lets a finger drag the divider from nearby, and a mouse drag the divider itself. */
export function listenToDrags(panel: HTMLElement, handle: HTMLElement, divider: Divider): void {
  let drag: Drag | undefined
  const end = (): void => {
    if (drag?.isDragging) divider.follow(undefined)
    drag = undefined
  }

  const onStart = ({ isPrimary, pointerType, target, clientX, clientY }: PointerEvent): void => {
    const isNear = isPrimary && (pointerType === 'touch' || target === handle)
    drag = isNear ? SwipeTouch.onTouchStart(divider.position(), clientX, clientY) : undefined
  }

  const onMove = (event: PointerEvent): void => {
    if (!drag || !event.isPrimary) return
    const next = SwipeTouch.onTouchMove(drag, event.clientX, event.clientY)
    if (next?.isDragging && !drag.isDragging) takePointer(event, handle)
    if (!next) end()
    drag = next
    if (next?.isDragging) divider.follow(event.clientX)
  }

  const onEnd = ({ isPrimary, clientX }: PointerEvent): void => {
    if (!drag || !isPrimary) return
    const isMeant = SwipeTouch.onTouchEnd(drag, clientX)
    end()
    if (isMeant) divider.toggle()
  }

  const first = { capture: true } // rows keep their own gestures to themselves
  panel.addEventListener('pointerdown', onStart, first)
  panel.addEventListener('pointermove', onMove, first)
  panel.addEventListener('pointerup', onEnd, first)
  panel.addEventListener('pointercancel', ({ isPrimary }) => isPrimary && end(), first)
}

/** The row under the finger is told that the touch is no longer its own: neither a swipe nor a long press. */
function takePointer({ target, pointerId, isPrimary }: PointerEvent, handle: HTMLElement): void {
  if (target !== handle) target?.dispatchEvent(new PointerEvent('pointercancel', { pointerId, isPrimary, bubbles: true }))
  handle.setPointerCapture(pointerId)
}
