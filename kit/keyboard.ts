/** As in `parts/frame.css`, where the bars make way. */
const low = 280

/** The phone's keyboard takes half of a window, a turned one is much lower: the field that the user types in stays in sight, if it was. */
export function keepFieldInSight(inside: HTMLElement, until: AbortSignal): void {
  let isSeen = false
  // It tells of a change after the window has told of its own: until then it knows how things were.
  const watch = new IntersectionObserver((entries) => {
    isSeen = entries.at(-1)?.isIntersecting ?? false
  })
  const show = (field: Element): void => {
    // Above the keyboard of a phone on its side there is room for the field and what is suggested below it.
    if (field === document.activeElement) field.scrollIntoView({ block: visualViewport!.height < low ? 'start' : 'nearest' })
  }
  const follow = (): void => {
    const field = document.activeElement
    if (!isSeen || !inside.contains(field) || !field?.matches('input, textarea')) return
    show(field)
    // A form gets other columns only after the window has told of its new width, and they move the field once more.
    requestAnimationFrame(() => requestAnimationFrame(() => show(field)))
  }
  const begin = ({ target }: FocusEvent): void => {
    watch.disconnect()
    watch.observe(target as Element)
  }
  inside.addEventListener('focusin', begin, { signal: until })
  visualViewport?.addEventListener('resize', follow, { signal: until })
  until.addEventListener('abort', () => watch.disconnect())
}

/**
 * What stands at the lower edge of the window lies behind an open keyboard. The element is told how far up the part that can be seen
 * ends, and how high it is: `--keyboard` and `--seen`.
 */
export function leaveRoomForKeyboard(element: HTMLElement, until: AbortSignal): void {
  const view = visualViewport
  if (!view) return
  const follow = (): void => {
    const below = document.documentElement.clientHeight - view.offsetTop - view.height
    element.style.setProperty('--keyboard', `${Math.max(Math.round(below), 0)}px`)
    element.style.setProperty('--seen', `${Math.round(view.height)}px`)
  }
  follow()
  for (const change of ['resize', 'scroll']) view.addEventListener(change, follow, { signal: until })
}
