import { html, render } from 'lit'
import { isOnline } from '../../../bridges/phone/network.ts'
import { onPage } from '../../../kit/window.ts'
import { ClientComponentType, type DashBoardComp, type DashBoardPage } from '../../../wire/figures/dashboardPages.ts'
import { drawFailure } from '../../core/frame/drawEmpty.ts'
import { serverPage } from '../../core/requests/address.ts'
import { enterServer } from '../../core/requests/serverSession.ts'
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
    const place = this.#places.findLast(({ isBelow }) => isBelow)
    place?.gotoPrevReport()
    return place !== undefined
  }

  refresh(): void {
    for (const part of this.#parts) (part instanceof ReportPlace ? part.panel : part).refresh()
  }

  followDay(): void {
    for (const { panel } of this.#places) panel.followDay()
  }
}

/** A page of the server, or of another one, as a card of its own. */
class Frame {
  readonly #card = Object.assign(document.createElement('section'), { className: 'card whole frameOfPage' })
  readonly elements = [this.#card]

  constructor(
    private readonly component: DashBoardComp,
    private readonly until: AbortSignal,
  ) {
    void this.refresh()
  }

  /** The server gives its pages to whoever has signed in there. */
  async refresh(): Promise<void> {
    const { id, uri } = this.component
    const isOwn = uri.startsWith('/')
    if (!isOwn && !uri.startsWith('http')) return void render(html`<p>${text.nothingToDisplay}</p>`, this.#card)
    const isReached = isOnline() && (!isOwn || (await enterServer()) === 'known')
    if (this.until.aborted) return
    const again = (): void => void this.refresh()
    if (!isReached) return void render(drawFailure(text.noNetwork, again), this.#card)
    const frame = document.createElement('iframe')
    Object.assign(frame, { id: `dashboardCompFrame${id}`, src: isOwn ? (serverPage(uri) ?? uri) : uri, title: text.dashboard })
    frame.setAttribute('frameborder', '0')
    frame.setAttribute('scrolling', isOwn ? 'no' : 'auto')
    // As high as its page, where that is the server's own: nobody may look into another one.
    if (isOwn) frame.addEventListener('load', () => onPage<(frame: HTMLIFrameElement) => void>('resizeIframe')?.(frame))
    render(html`${frame}`, this.#card)
  }
}
