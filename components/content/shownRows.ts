import { html, nothing, type TemplateResult } from 'lit'

/** Of a long list only its beginning is shown, until somebody wants to see all of it. */
interface ShownRows<Row> {
  rows: readonly Row[]
  /** "See all (14)" or "See Less"; nothing where there is no more. */
  link: TemplateResult | typeof nothing
}

export function shownRows<Row>(all: readonly Row[], most: number, isWhole: boolean, toggle: () => void): ShownRows<Row> {
  if (all.length <= most) return { rows: all, link: nothing }
  return {
    rows: isWhole ? all : all.slice(0, most),
    link: html`<button type="button" class="button" aria-expanded=${isWhole} @click=${toggle}>
      ${isWhole ? 'See Less' : `See all (${all.length})`}
    </button>`,
  }
}
