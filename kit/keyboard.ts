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
