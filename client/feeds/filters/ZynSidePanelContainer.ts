import { html } from 'lit'
import funnel from 'lucide-static/icons/funnel.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { waitFor } from '../../../kit/popups/busy.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { text } from '../texts.ts'
import { inForce } from './FilterGroups.ts'
import { SmartFilterHandler } from './SmartFilterHandler.ts'
import { type FilterManner, ZynQuickFilterPanel } from './ZynQuickFilterPanel.ts'

/** "Smart Filter" above the rows of a list or of a form: the way to it, what is chosen there, and its screen. */
export class ZynSidePanelContainer {
  readonly panel: ZynQuickFilterPanel
  #list?: SmartFilterHandler

  constructor(private readonly manner: FilterManner) {
    this.panel = new ZynQuickFilterPanel(manner, () => {
      this.panel.rows?.redraw()
      if (this.#list && !this.#list.closed.aborted) this.#list.draw()
    })
  }

  /** With the number of values that are chosen. */
  drawOption(): Content {
    const count = this.panel.chosenCount
    return html`<button type="button" id="Smart Filter" class="button upright" title=${text.smartFilter} @click=${() => void this.addSmartFilterPnl()}>
      ${icon(funnel)}${count ? html`<b class="smartFilterCountLbl" aria-label=${fillIn(text.chosen, count)}>${count}</b>` : null}
      <span class="sidePnlLblAlignmt-css">${text.smartFilter}</span>
    </button>`
  }

  /** Each to be taken away with a tap. */
  drawInForce(): Content[] {
    return inForce(this.panel).map(
      ({
        title,
        takeAway,
      }) => html`<button type="button" class="chip" aria-pressed="true" aria-label=${fillIn(text.takeAway, title)} @click=${takeAway}>
        ${title} ${icon(x)}</button>`,
    )
  }

  async addSmartFilterPnl(): Promise<void> {
    const { panel, manner } = this
    if (!panel.rows?.all.length) return ZynAlert.showAlert(text.noDataToFilter)
    if (this.#list && !this.#list.closed.aborted) return this.#list.close()
    const missing = (await waitFor(text.smartFilter, () => panel.load())) ?? text.filtersMissing
    if (missing) await ZynAlert.showAlert(missing)
    else if (!manner.until.aborted) this.#list = new SmartFilterHandler(panel, manner.until)
  }

  /** The page is covered by another. */
  close = (): void => this.#list?.close()
}
