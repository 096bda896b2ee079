const able = 'a[href], button, input, select, textarea, [tabindex]'

/** What the Tab key reaches inside an element, in its order. */
export const focusable = (inside: Element): HTMLElement[] =>
  [...inside.querySelectorAll<HTMLElement>(able)].filter(
    (one) => one.tabIndex >= 0 && !one.matches(':disabled') && one.getClientRects().length > 0,
  )

/** A Tab that would leave the element goes round; one that comes from outside enters it. */
export function tabRound(event: KeyboardEvent, inside: Element): void {
  const all = focusable(inside)
  const [first, last] = event.shiftKey ? [all.at(-1), all[0]] : [all[0], all.at(-1)]
  const { activeElement } = document
  if (!first || (all.includes(activeElement as HTMLElement) && activeElement !== last)) return
  event.preventDefault()
  first.focus()
}
