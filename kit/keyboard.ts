/** The phone's keyboard takes half of a window, and a footer comes up with it: the field that the user types in stays in sight. */
export function keepFieldInSight(inside: Element, until: AbortSignal): void {
  const view = visualViewport
  const size = (): { width: number; height: number } => ({ width: view?.width ?? 0, height: view?.height ?? 0 })
  let before = size()
  const follow = (): void => {
    const field = document.activeElement
    const now = size()
    const isKeyboard = now.height < before.height && now.width === before.width // a device that is turned changes both
    before = now
    if (isKeyboard && inside.contains(field) && field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' })
  }
  view?.addEventListener('resize', follow, { signal: until })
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
