import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import fileX from 'lucide-static/icons/file-x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { errorText } from '../../../kit/log.ts'
import { openPdf, type PdfPages } from '../../../kit/pdfPages.ts'
import { fetchFile } from '../../../kit/requests/fetchFile.ts'
import { whenNear } from '../../../kit/rows/whenNear.ts'
import { endingWith } from '../../../kit/texts/endingWith.ts'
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
      if (this.ended.aborted || pdfSrc !== this.pdfSrc) return pdf.close()
      this.ended.addEventListener('abort', () => pdf.close())
      this.state = { kind: 'loaded', pdf }
    } catch (error) {
      console.error(`${pdfSrc}: ${errorText(error)}`)
      if (pdfSrc === this.pdfSrc) this.state = { kind: 'error' }
    }
  }

  protected override updated(changed: PropertyValues): void {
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

  /** Each page has its place at once, and is drawn when it comes near. */
  private layOut(pdf: PdfPages): void {
    this.layout.abort()
    this.layout = endingWith(this.ended)
    this.width = this.viewer.clientWidth
    const { signal } = this.layout
    const drawing = new NearestFirst(signal)
    this.viewer.replaceChildren(
      ...Array.from({ length: pdf.count }, (_, index) => {
        const place = Object.assign(document.createElement('div'), { className: 'pdfPage' })
        const near = endingWith(signal)
        const draw = async (): Promise<void> => {
          place.replaceChildren(await pdf.draw(index + 1, place.clientWidth), await pdf.drawText(index + 1, place.clientWidth))
        }
        const show = (): void => {
          near.abort()
          drawing.add(place, () => draw().catch((error) => console.error(errorText(error))))
        }
        whenNear(place, show, near.signal)
        return place
      }),
    )
  }

  protected override render(): TemplateResult | HTMLElement {
    if (this.state.kind === 'loaded') return this.viewer
    if (this.state.kind === 'loading') return spinner
    return html`<div class="empty" role="alert">${icon(fileX)}<strong>This document can’t be shown</strong>It isn’t there, or it is no PDF file.</div>`
  }
}
