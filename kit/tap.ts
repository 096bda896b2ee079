const reach = 25

/**
 * Runs on a tap, a click, or a key where the element takes keys. Who moves further than 25 px meant to scroll, to select
 * or to swipe, also when he comes back to where he began.
 */
export function onTap(element: HTMLElement, run: (event: MouseEvent) => void): void {
  let start: PointerEvent | undefined
  let moved = false
  element.addEventListener('pointerdown', (event) => {
    if (!event.isPrimary) return
    start = event
    moved = false
  })
  element.addEventListener('pointermove', ({ pointerId, clientX, clientY }) => {
    if (pointerId !== start?.pointerId) return
    moved ||= Math.abs(clientX - start.clientX) > reach || Math.abs(clientY - start.clientY) > reach
  })
  element.addEventListener('click', (event) => {
    // A press by key has no finger, and one that went off scrolling before is no part of it.
    const wandered = moved && event.detail > 0
    start = undefined
    moved = false
    if (!wandered) run(event)
  })
}
