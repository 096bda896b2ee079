import { html, nothing, type TemplateResult } from 'lit'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import house from 'lucide-static/icons/house.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { onTablet } from '../session.ts'
import { text } from '../texts.ts'
import { ZynAlert } from './popups/ZynAlert.ts'
import type { WallToWallPanel } from './WallToWallPanel.ts'

type StandardButton = 'Home' | 'Back' | 'Abort'

const buttons: Record<StandardButton, { label: string; drawing?: string; style?: string }> = {
  Home: { label: text.home, drawing: house },
  Back: { label: text.back, drawing: chevronLeft, style: 'backButton icon-back' },
  Abort: { label: text.abort },
}

/** For header and footer of a page. */
export function standardButton(page: WallToWallPanel, name: StandardButton): TemplateResult {
  const { label, drawing, style = '' } = buttons[name]
  return html`<button
    class="button ${style}"
    name=${name}
    aria-label=${drawing ? label : nothing}
    @click=${() => void handleButton(page, name)}
  >
    ${drawing ? icon(drawing) : label}
  </button>`
}

/** What the standard buttons do, also when the phone's own back button is pressed. */
export async function handleButton(page: WallToWallPanel, name: StandardButton): Promise<void> {
  if (name === 'Home') page.home()
  else if (name === 'Back' && (onTablet() || !page.isViewed)) page.back()
  else if (name === 'Back' || (await ZynAlert.confirmLoss(text.abortQuestion, text.dropChanges, text.keepEditing))) {
    if (await page.abort()) page.back()
  }
}

const steps = new WeakMap<WallToWallPanel, number>()
const bars = '.outerHeader, .outerFooter'

/** While the server works on a step of the page, the buttons in its header and footer wait, all but "Abort". */
export async function disableOtherButtons<T>(page: WallToWallPanel, step: () => Promise<T>): Promise<T> {
  const count = (change: 1 | -1): void => {
    const running = (steps.get(page) ?? 0) + change
    steps.set(page, running)
    page.element.ariaBusy = running ? 'true' : null
  }
  const ended = new AbortController()
  page.element.addEventListener('click', holdBack, { capture: true, signal: ended.signal })
  count(1)
  try {
    return await step()
  } finally {
    count(-1)
    ended.abort()
  }
}

/** A press by key or by a screen reader takes no notice of the style. */
function holdBack(event: Event): void {
  const { target } = event
  if (!(target instanceof Element) || !target.closest(bars) || target.closest('[name="Abort"]')) return
  event.preventDefault()
  event.stopImmediatePropagation()
}
