/** In pixels: a finger never rests quite still. */
const steady = 10

/**
 * Who leaves a field by pressing a button has changed its value: what the record's rules say to that may push the button from under the
 * finger, and browsers then click on whatever contains both places. The button is pressed all the same.
 */
export function pressSlippedButtons(): void {
  let pressed: { target: Element; top: number; x: number; y: number } | undefined
  const note = ({ target, clientX: x, clientY: y }: MouseEvent): void => {
    pressed = target instanceof Element ? { target, top: target.getBoundingClientRect().top, x, y } : undefined
  }
  const follow = (event: MouseEvent): void => {
    // Scripts click, too.
    if (!event.isTrusted || !pressed) return
    const { target, top, x, y } = pressed
    pressed = undefined
    const hasSlipped = !target.contains(event.target as Node) && target.isConnected && target.getBoundingClientRect().top !== top
    if (!hasSlipped || Math.hypot(event.clientX - x, event.clientY - y) > steady) return
    event.preventDefault()
    event.stopImmediatePropagation()
    target.dispatchEvent(new MouseEvent('click', event))
  }
  // `mousedown` comes before the field loses the focus.
  document.addEventListener('mousedown', note, { capture: true })
  document.addEventListener('click', follow, { capture: true })
}
