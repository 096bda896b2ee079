import { getSuggestBoxStyleElement } from './getSuggestBoxStyleElement.ts'

/** With less room than this below it, a list goes above its field if there is more. */
const enough = 220

/**
 * Puts a list below a field, or above it where there is more room, as wide as the field and no higher than what can be seen. It lies in
 * the page: so it scrolls with its field, and goes with it under the page's header.
 */
export function placeBeside(list: HTMLElement, field: Element, until: AbortSignal): void {
  // Boxes of fields cut off what reaches beyond them.
  const page =
    field.closest('.contents, .fieldContents, .subheader, .popup_container, .sheet, .over-body, .mapFrame, .mapPage') ?? document.body
  page.append(list)
  const place = (): void => {
    const { top, bottom, left, width } = field.getBoundingClientRect()
    const seen = seenPart(field)
    const [above, below] = [top - seen.top, seen.bottom - bottom]
    const isAbove = below < enough && above > below
    const from = list.offsetParent ?? document.body
    const origin = from.getBoundingClientRect()
    getSuggestBoxStyleElement(width)
    list.classList.toggle('above', isAbove)
    list.style.left = `${left - origin.left + from.scrollLeft}px`
    list.style.top = `${(isAbove ? top : bottom) - origin.top + (from === document.body ? 0 : from.scrollTop)}px`
    list.style.setProperty('--room', `${Math.max(isAbove ? above : below, 0)}px`)
  }
  place()
  const resized = new ResizeObserver(place)
  resized.observe(field)
  until.addEventListener('abort', () => resized.disconnect())
  visualViewport?.addEventListener('resize', place, { signal: until })
}

/** Between the bars of the page, which are the field's own scroll margins, and above an open keyboard. */
function seenPart(field: Element): { top: number; bottom: number } {
  const { scrollMarginTop, scrollMarginBottom } = getComputedStyle(field)
  const { offsetTop: top, height } = visualViewport ?? { offsetTop: 0, height: innerHeight }
  const whole = document.documentElement.clientHeight
  return { top: Math.max(top, parseFloat(scrollMarginTop)), bottom: Math.min(top + height, whole - parseFloat(scrollMarginBottom)) }
}
