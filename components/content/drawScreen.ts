import { html, nothing, type TemplateResult } from 'lit'
import { ref } from 'lit/directives/ref.js'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import { icon } from '../../kit/icon.ts'
import { restButtons } from '../../kit/restButtons.ts'

export interface Bars {
  title: string
  /** Where "Back" leads; missing where the way out stands elsewhere. */
  back?: () => void
  /** On the right of the title. */
  action?: unknown
  /** Below the title, where it stays in sight. */
  below?: unknown
  /** The main button, between the way out and what else can be done. */
  foot?: unknown
  /** The screen is as high as the window, and its parts scroll for themselves. */
  isFilled?: boolean
}

const nobody = html`<span></span>`

/** Screens follow one another in one place: the button of the next one stands where a hasty finger taps a second time. */
const rest = (screen?: Element): void => void (screen && restButtons(screen))

/** A screen between its bars. */
export function drawScreen({ title, back, action = nobody, below, foot, isFilled }: Bars, content: unknown): TemplateResult {
  const button = html`<button type="button" class="button backButton" aria-label="Back" @click=${back}>${icon(chevronLeft)}</button>`
  return html`<div class="fieldScreen ${isFilled ? 'filled' : ''}" ${ref(rest)}>
    <header class="outerHeader">
      <div class="header three-columns">${back ? button : nobody}<h1 class="titleLabel">${title}</h1>${action}</div>
      ${below ? html`<div class="subheader">${below}</div>` : nothing}
    </header>
    <div class="fieldContents">${content}</div>
    ${foot ? html`<footer class="outerFooter"><div class="footer three-columns spaced">${foot}</div></footer>` : nothing}
  </div>`
}
