import { nextLevel } from '../../../../kit/popups/layers.ts'

/** How far the tip's edge stands from the middle of its element where the window leaves no room for more. */
const edge = 20

let shown: AbortController | undefined

/** Shows what an element has no room for: below it, or above it at the foot of the window, until the next touch anywhere. */
export function showToolTip(element: Element, content: string | Node, until: AbortSignal): void {
  hideToolTip()
  if (until.aborted) return
  const tip = Object.assign(document.createElement('div'), { id: 'tooltip', role: 'tooltip' })
  tip.append(content)
  tip.style.zIndex = String(nextLevel())
  // Browsers show a title, too, when a mouse rests on the element.
  const title = element.getAttribute('title')
  element.removeAttribute('title')
  document.body.append(tip)

  const place = (): void => {
    const { left, width, top, bottom } = element.getBoundingClientRect()
    const [middle, half] = [left + width / 2, tip.offsetWidth / 2]
    const isFirst = middle < half
    const isLast = !isFirst && middle + half > innerWidth
    const isAbove = bottom + tip.offsetHeight + edge > innerHeight && top > innerHeight - bottom
    tip.className = [isFirst && 'left', isLast && 'right', isAbove && 'above'].filter(Boolean).join(' ')
    tip.style.left = `${isFirst ? Math.max(middle - edge, 0) : isLast ? middle + edge - 2 * half : middle - half}px`
    tip.style.top = `${isAbove ? top - tip.offsetHeight : bottom}px`
  }
  place()

  shown = new AbortController()
  const { signal } = shown
  signal.addEventListener('abort', () => {
    tip.remove()
    if (title !== null) element.setAttribute('title', title)
  })
  until.addEventListener('abort', hideToolTip, { signal })
  addEventListener('resize', place, { signal })
  for (const touch of ['pointerdown', 'touchmove', 'wheel', 'keydown'])
    addEventListener(touch, hideToolTip, { capture: true, passive: true, signal })
}

export function hideToolTip(): void {
  shown?.abort()
  shown = undefined
}
