/*
 * Fetches the PDF named in the plugin's load data and shows it in one lasting viewer element. A
 * new source starts load; once the loaded state has been rendered, updated calls layOut, which
 * gives each page an empty place and lets an IntersectionObserver say which are near. Places that
 * come near are drawn through NearestFirst, and those left behind are emptied. A change of width
 * lays everything out anew.
 */
import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import fileX from 'lucide-static/icons/file-x.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { errorText } from '../../../kit/log.ts'
import { openPdf, type PdfPages } from '../../../kit/pdfPages.ts'
import { fetchFile } from '../../../kit/requests/fetchFile.ts'
import { spinner } from '../../host/drawWaiting.ts'
import { HostComponent } from '../../host/mounting/HostComponent.ts'
import { readLoadData } from '../../host/mounting/PluginConfig.ts'
import { NearestFirst } from './NearestFirst.ts'

type State = { kind: 'loading' | 'error' } | { kind: 'loaded'; pdf: PdfPages }

/** Shows one PDF file, page below page; its words can be read aloud and copied. */
@customElement('pdf-viewer')
export class PdfViewerComponent extends HostComponent {
  @state() private state: State = { kind: 'loading' }
  private readonly viewer = Object.assign(document.createElement('div'), { className: 'pdfSelectionViewer' })
  private pdfSrc?: string
  /** Of the pages as wide as they are now. */
  private layout = new AbortController()
  private width = 0

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('pluginMetadata')) return
    const { pdfSrc } = (readLoadData(this.pluginMetadata, 'compData') ?? {}) as { pdfSrc?: string }
    // The same source isn't fetched twice. A missing one does go on to load, which shows the
    // error.
    if (pdfSrc && pdfSrc === this.pdfSrc) return
    this.pdfSrc = pdfSrc
    void this.load()
  }

  private async load(): Promise<void> {
    const { pdfSrc } = this
    this.state = { kind: pdfSrc ? 'loading' : 'error' }
    if (!pdfSrc) return
    try {
      const { status, content } = await fetchFile(pdfSrc, { signal: this.ended })
      if (status !== 200) throw new Error(`Status ${status}`)
      const pdf = await openPdf(content)
      // Source B may have been set while A was on its way: then A is closed unseen. The check for
      // an ended component has to come before the listener, which would never hear an abort that
      // is past.
      if (this.ended.aborted || pdfSrc !== this.pdfSrc) return pdf.close()
      this.ended.addEventListener('abort', () => pdf.close())
      this.state = { kind: 'loaded', pdf }
    } catch (error) {
      console.error(`${pdfSrc}: ${errorText(error)}`)
      if (pdfSrc === this.pdfSrc) this.state = { kind: 'error' }
    }
  }

  protected override updated(changed: PropertyValues): void {
    // Only after rendering is the viewer in the page, with a width to lay out for.
    if (changed.has('state') && this.state.kind === 'loaded') this.layOut(this.state.pdf)
  }

  override connectedCallback(): void {
    super.connectedCallback()
    addEventListener('resize', this.resize, { signal: this.ended })
  }

  /** A phone's window also changes its height, with the keyboard and the browser's bars: then its user goes on reading. */
  private readonly resize = (): void => {
    if (this.state.kind === 'loaded' && this.viewer.clientWidth !== this.width) this.layOut(this.state.pdf)
  }

  /** Each page has its place at once. It is drawn when it comes near and given up far away: a phone can't hold hundreds. */
  private layOut(pdf: PdfPages): void {
    // Disconnects the old observer and keeps pages that still wait at the old width from being
    // drawn.
    this.layout.abort()
    this.layout = endingWith(this.ended)
    const { signal } = this.layout
    const drawing = new NearestFirst(signal)
    const places: HTMLElement[] = Array.from({ length: pdf.count }, () =>
      Object.assign(document.createElement('div'), { className: 'pdfPage' }),
    )
    const near = new Set<Element>()
    const draw = async (place: HTMLElement): Promise<void> => {
      const [number, width] = [places.indexOf(place) + 1, place.clientWidth]
      const page = await pdf.draw(number, width)
      const words = await pdf.drawText(number, width)
      // Stays on the place when it is emptied, so that its height holds and the pages below don't
      // jump.
      place.style.aspectRatio = `${page.width} / ${page.height}`
      // The reader may have gone past during both waits; without this check the place would be
      // filled after go had emptied it.
      if (near.has(place)) place.replaceChildren(page, words)
    }
    const come = (place: HTMLElement): void => {
      near.add(place)
      drawing.add(place, () => draw(place).catch((error) => console.error(errorText(error))))
    }
    const go = (place: HTMLElement): void => {
      near.delete(place)
      drawing.drop(place)
      place.replaceChildren()
    }
    const observer = new IntersectionObserver(
      (changes) => {
        // At first the observer reports every place; for those far away go has nothing to take
        // back.
        for (const { target, isIntersecting } of changes) (isIntersecting ? come : go)(target as HTMLElement)
      },
      { root: document, rootMargin: '1000px', scrollMargin: '1000px' }, // the second for what scrolls within the page
    )
    signal.addEventListener('abort', () => observer.disconnect())
    this.viewer.replaceChildren(...places)
    // Read after the places are in, as a scrollbar that they bring can make the viewer narrower;
    // resize compares with this value.
    this.width = this.viewer.clientWidth
    for (const place of places) observer.observe(place)
  }

  protected override render(): TemplateResult | HTMLElement {
    if (this.state.kind === 'loaded') return this.viewer
    if (this.state.kind === 'loading') return spinner
    return html`<div class="empty" role="alert">${icon(fileX)}<strong>This document can’t be shown</strong>It didn’t come, or it is no PDF file.</div>`
  }
}
