/** In milliseconds. */
const doubleTap = 300

/** The first page of all comes without a tap. After one, an answer may take long, and its user tap again just as it comes. */
let isTouched = false
const notePress = (): void => {
  isTouched = true
}
for (const press of ['pointerdown', 'keydown']) addEventListener(press, notePress, { capture: true, passive: true, once: true })

const resting = new WeakMap<Element, ReturnType<typeof setTimeout>>()

/**
 * The second tap of a hasty finger was meant for what stood there before: for a moment the buttons of a footer, and those that take
 * something out of a list, hear none. In a page or popup that has just come nothing does, but for the way back.
 */
export function restButtons(within: Element): void {
  if (!isTouched) return
  clearTimeout(resting.get(within))
  within.classList.add('just-changed')
  resting.set(
    within,
    setTimeout(() => within.classList.remove('just-changed'), doubleTap),
  )
}
