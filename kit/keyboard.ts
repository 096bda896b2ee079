/** The phone's keyboard takes half of a window, and a footer comes up with it: the field that the user types in stays in sight. */
export function keepFieldInSight(inside: Element, until: AbortSignal): void {
  const view = visualViewport
  let height = view?.height ?? 0
  const follow = (): void => {
    const field = document.activeElement
    const isLower = (view?.height ?? 0) < height
    height = view?.height ?? 0
    if (isLower && inside.contains(field) && field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' })
  }
  view?.addEventListener('resize', follow, { signal: until })
}
