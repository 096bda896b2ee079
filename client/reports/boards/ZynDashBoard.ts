/*
 * Puts the components of a page below one another, each either as a ReportPlace or as a Frame with
 * an iframe. What concerns figures, bands and going back looks only at the places, whereas
 * elements and refreshing take in both kinds. Places report through the manner they share; a frame
 * fills its own card and needs only the signal that ends it.
 */
import { html, render } from 'lit'
import { onPage } from '../../../kit/window.ts'
import { ClientComponentType, type DashBoardComp, type DashBoardPage } from '../../../wire/figures/dashboardPages.ts'
import { showServerPage } from '../../core/frame/serverFrame.ts'
import { serverPage } from '../../core/requests/address.ts'
import { readReportUri } from '../figures/ReportValues.ts'
import type { ZynDashBoardPage } from '../figures/ZynDashBoardPage.ts'
import { text } from '../texts.ts'
import type { BoardView, ViewManner } from './BoardView.ts'
import { ReportPlace } from './ReportPlace.ts'

/** A page of several components: pages of the server or of others, and reports of the client's own. */
export class ZynDashBoard implements BoardView {
  readonly #parts: (ReportPlace | Frame)[]

  constructor({ components }: DashBoardPage, manner: ViewManner) {
    this.#parts = components.map((component) => {
      const { uri, type, resource } = component
      // The address decides before the type: a component of the client's own type whose uri starts
      // with '/' or 'http' still becomes a frame.
      if (/^(?:\/|http)/.test(uri)) return new Frame(component, manner.until)
      return type === ClientComponentType ? new ReportPlace(resource, readReportUri(uri), manner) : new Frame(component, manner.until)
    })
  }

  get #places(): ReportPlace[] {
    return this.#parts.filter((part) => part instanceof ReportPlace)
  }

  get elements(): HTMLElement[] {
    return this.#parts.flatMap((part) => part.elements)
  }

  get bands(): HTMLElement[] {
    return this.#places.flatMap(({ panel }) => panel.bands)
  }

  get reports(): ZynDashBoardPage[] {
    return this.#places.map(({ panel }) => panel.report)
  }

  get canGoBack(): boolean {
    return this.#places.some(({ isBelow }) => isBelow)
  }

  goBack(): boolean {
    // The last one in the order of the page, not the one opened last. If the first and third
    // places both show linked reports, the third goes back first and the first on the next call.
    const place = this.#places.findLast(({ isBelow }) => isBelow)
    place?.gotoPrevReport()
    return place !== undefined
  }

  refresh(): void {
    // A place is renewed through the report that it shows now; those in its history are left
    // alone.
    for (const part of this.#parts) (part instanceof ReportPlace ? part.panel : part).refresh()
  }

  catchUp(): void {
    for (const { panel } of this.#places) panel.catchUp()
  }
}

/** A page of the server, or of another one, as a card of its own. */
class Frame {
  readonly #card = Object.assign(document.createElement('section'), { className: 'card whole frameOfPage' })
  /**
   * The card stays the same through every refresh, so the dashboard, which uses elements as keys,
   * keeps it where it is.
   */
  readonly elements = [this.#card]

  constructor(
    private readonly component: DashBoardComp,
    private readonly until: AbortSignal,
  ) {
    void this.refresh()
  }

  async refresh(): Promise<void> {
    const { uri } = this.component
    const foreign = !uri.startsWith('/')
    if (foreign && !uri.startsWith('http')) render(html`<p>${text.nothingToDisplay}</p>`, this.#card)
    else await showServerPage(this.#card, { draw: () => this.#draw(foreign), foreign, until: this.until })
  }

  #draw(foreign: boolean): HTMLIFrameElement {
    const { id, uri } = this.component
    const frame = document.createElement('iframe')
    // Where serverPage() gives no address, the uri is used as it stands.
    Object.assign(frame, { id: `dashboardCompFrame${id}`, src: serverPage(uri) ?? uri, title: text.dashboard })
    frame.setAttribute('frameborder', '0')
    frame.setAttribute('scrolling', foreign ? 'auto' : 'no')
    // As high as its page, where that is the server's own: nobody may look into another one.
    if (!foreign) frame.addEventListener('load', () => onPage<(frame: HTMLIFrameElement) => void>('resizeIframe')?.(frame))
    return frame
  }
}
