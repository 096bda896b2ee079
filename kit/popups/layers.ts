const open = new Map<HTMLElement, number>()
let last = 10 // the page frame lies below
const urgentFrom = 1_000_000

/**
 * A level above all that stand now. Messages and questions are urgent: they stay above every wait,
 * for the work that is waited for may itself be waiting for their answer.
 */
export const nextLevel = (urgent = false): number => ++last + (urgent ? urgentFrom : 0)

/** Puts something over the page. Popups and the sign of a wait share these levels, so that the last one that came has the user. */
export function addLayer(level: number, ...inside: Node[]): HTMLElement {
  const layer = document.createElement('div')
  layer.className = 'layer'
  layer.append(...inside)
  moveLayer(layer, level)
  document.body.append(layer)
  return layer
}

export function moveLayer(layer: HTMLElement, level: number): void {
  open.set(layer, level)
  layer.style.zIndex = String(level)
}

export function removeLayer(layer: HTMLElement): void {
  open.delete(layer)
  layer.remove()
}

export const isHighest = (layer: HTMLElement): boolean => open.get(layer) === Math.max(...open.values())
