import { html, render } from 'lit'
import { FeedSwipeHandler, type Side, type Strip, type Swipe } from './FeedSwipeHandler.ts'
import { addToLeftSp, addToRightSp, type SwipeAction } from './swipeStrips.ts'

/** What a row does, beside its tap. */
interface RowGestures {
  onLongPress(): void
  /** The buttons on the sides of the row, asked for when a finger begins to pull. */
  actions(): Record<Side, readonly SwipeAction[]>
  /** However far the row is pulled, its buttons only show: each of them is pressed by itself. */
  onlyOpens?: boolean
}

const longPress = 500
/** Who moves further isn't pressing any more. */
const jitter = 10

/** Only one strip is open at a time, whichever list it belongs to. */
let open: HTMLElement | undefined

export function closeStrips(): void {
  open?.remove()
  open = undefined
}

/** Listens on the element in which the row is drawn, for the row itself may be drawn again. */
export function listenToRow(place: HTMLElement, { onLongPress, actions, onlyOpens }: RowGestures): void {
  let start: { x: number; y: number } | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  let swipe: Swipe | undefined
  let buttons: ReturnType<RowGestures['actions']>
  let strips: HTMLElement | undefined
  let isHeld = false
  /** The touch was more than a tap: the click that may end it counts for nothing. */
  let isSpent = false

  const end = (): void => {
    clearTimeout(timer)
    start = swipe = undefined
  }
  const press = (): void => {
    end()
    isSpent = true
    onLongPress()
  }

  place.addEventListener('pointerdown', ({ isPrimary, button, clientX, clientY, target }) => {
    end()
    isSpent = false
    if (!isPrimary || button) return
    isHeld = true
    start = { x: clientX, y: clientY }
    if (!open?.contains(target as Node)) timer = setTimeout(press, longPress)
  })

  place.addEventListener('pointermove', ({ isPrimary, pointerId, clientX, clientY }) => {
    if (!start || !isPrimary) return
    if (!swipe && Math.max(Math.abs(clientX - start.x), Math.abs(clientY - start.y)) <= jitter) return
    clearTimeout(timer)
    if (!swipe) {
      buttons = actions()
      const row = { left: buttons.left.length, right: buttons.right.length, width: onlyOpens ? Infinity : place.offsetWidth }
      swipe = FeedSwipeHandler.onTouchStart(row, start.x, start.y)
    }
    const next = FeedSwipeHandler.onTouchMove(swipe, clientX, clientY)
    if (!next) {
      end()
      return closeStrips()
    }
    if (next.isDragging && !swipe.isDragging) {
      place.setPointerCapture(pointerId)
      isSpent = true
      closeStrips()
      strips = open = drawStrips(place, buttons)
    }
    swipe = next
    if (strips && next.isDragging) showStrip(strips, next.strip)
  })

  place.addEventListener('pointerup', ({ isPrimary, clientX, clientY }) => {
    isHeld = false
    const ended = isPrimary && swipe?.isDragging ? FeedSwipeHandler.onTouchEnd(swipe, clientX, clientY) : undefined
    end()
    if (!ended || !strips) return
    if (ended.strip) showStrip(strips, ended.strip)
    else closeStrips()
    if (ended.run) buttons[ended.run].at(ended.run === 'left' ? 0 : -1)?.run()
  })

  // The list scrolls.
  place.addEventListener('pointercancel', () => {
    isHeld = false
    end()
    closeStrips()
  })

  const stopSpent = (event: MouseEvent): void => {
    if (!isSpent || !event.detail) return // a key taps too
    event.stopImmediatePropagation()
    event.preventDefault()
  }
  place.addEventListener('click', stopSpent, { capture: true })

  // A held finger also opens the web view's own menu. The key and the mouse button that open this menu count as a held finger.
  place.addEventListener('contextmenu', (event) => {
    event.preventDefault()
    if (!isHeld) press()
  })
}

function drawStrips(place: HTMLElement, { left, right }: Record<Side, readonly SwipeAction[]>): HTMLElement {
  const strips = document.createElement('div')
  if (place.role === 'row') strips.role = 'gridcell'
  render(html`${addToLeftSp(left)}${addToRightSp(right)}`, strips)
  place.append(strips)
  return strips
}

/** A move only changes widths and marks. */
function showStrip(strips: HTMLElement, strip?: Strip): void {
  for (const side of ['left', 'right'] as const) {
    const panel = strips.querySelector<HTMLElement>(`.${side}HoriPanel`)
    panel?.classList.toggle('armed', strip?.side === side && strip.isArmed)
    if (panel) panel.style.width = `${strip?.side === side ? strip.width : 0}px`
  }
}
