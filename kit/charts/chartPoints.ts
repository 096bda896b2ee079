/*
 * Turns the values of a chart into a row of buttons, series after series, which report focus, blur
 * and press by the places of their value.
 */
import type { Chart, Mark } from './Chart.ts'
import { chartKinds } from './chartKinds.ts'

interface Reached {
  focus(point: Mark): void
  leave(): void
  press(point: Mark): void
}

/** The points of a chart for those who can't tap them: arrows lead from one to the next. */
export function chartPoints({ kind, categories, series }: Chart, { focus, leave, press }: Reached): HTMLElement[] {
  const own = chartKinds[kind].hasOnePointEach ? series.slice(0, 1) : series
  return own.flatMap(({ name, values }, line) =>
    categories.map((category, place) => {
      const words = [category, own.length > 1 ? name : '', String(values[place] ?? '-')]
      const button = Object.assign(document.createElement('button'), { type: 'button', textContent: words.filter(Boolean).join(', ') })
      const point = { category: place, series: line }
      // Only the very first button is a tab stop, so Tab doesn't halt at each value.
      button.tabIndex = line || place ? -1 : 0
      button.onfocus = () => focus(point)
      button.onblur = leave
      button.onclick = () => press(point)
      button.onkeydown = ({ key }) => {
        // Goes by the order in the page: right of the last category comes the next series' first.
        // At either end focus stays.
        const next = key === 'ArrowRight' ? button.nextElementSibling : key === 'ArrowLeft' ? button.previousElementSibling : null
        if (next instanceof HTMLElement) next.focus({ preventScroll: true })
      }
      return button
    }),
  )
}
