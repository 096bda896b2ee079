/** In milliseconds. */
const doubleTap = 300

const resting = new WeakMap<Element, ReturnType<typeof setTimeout>>()

/**
 * The second tap of a hasty finger was meant for what stood there before: for a moment the buttons of a footer, and those that take
 * something out of a list, hear none. In a page or popup that has just come nothing does, but for the way back.
 */
export function restButtons(within: Element): void {
  clearTimeout(resting.get(within))
  within.classList.add('just-changed')
  resting.set(
    within,
    setTimeout(() => within.classList.remove('just-changed'), doubleTap),
  )
}
