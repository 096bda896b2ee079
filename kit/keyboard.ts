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

/** What stands at the lower edge of the window lies behind an open keyboard: `--keyboard` tells the element how high that is. */
export function leaveRoomForKeyboard(element: HTMLElement, until: AbortSignal): void {
  const view = visualViewport
  const follow = (): void => {
    const height = view ? Math.max(document.documentElement.clientHeight - view.height * view.scale, 0) : 0
    element.style.setProperty('--keyboard', `${Math.round(height)}px`)
  }
  follow()
  view?.addEventListener('resize', follow, { signal: until })
}
