interface Point {
  x: number
  y: number
}

/** To the left, and hardly up or down: that would be a finger that scrolls. */
export const isSwipeAway = (from: Point, to: Point): boolean => from.x - to.x > 15 && Math.abs(from.y - to.y) < 10

/** Runs once a finger pushes the element back to where it came from. */
export function onSwipeAway(element: HTMLElement, run: () => void): void {
  let start: Point | undefined
  element.addEventListener('pointerdown', ({ isPrimary, clientX: x, clientY: y }) => {
    start = isPrimary ? { x, y } : undefined
  })
  element.addEventListener('pointermove', ({ isPrimary, clientX: x, clientY: y }) => {
    if (!start || !isPrimary || !isSwipeAway(start, { x, y })) return
    start = undefined
    run()
  })
  for (const end of ['pointerup', 'pointercancel'])
    element.addEventListener(end, () => {
      start = undefined
    })
}
