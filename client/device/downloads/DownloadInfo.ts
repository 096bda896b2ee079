import { html, render } from 'lit'
import download from 'lucide-static/icons/download.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { text as core } from '../../core/texts.ts'
import { text } from '../texts.ts'

/** A line that says what is being downloaded, and how far it is. */
export class DownloadInfo {
  /**
   * The element of the line. A screen may give it a place of its own; elsewhere it lies over the page, above the footer, while there is
   * something to say.
   */
  readonly element = document.createElement('div')
  private status = ''
  private percent?: number
  private begin?: () => void

  constructor() {
    this.element.className = 'containerOfDownloadInfo'
    this.element.hidden = true
  }

  /** An empty status takes away the line and its bar. */
  setStatus(status: string): void {
    this.status = status
    if (!status) this.percent = undefined
    this.draw()
  }

  /** From 0 to 100; without a number there is no bar. */
  setPercent(percent?: number): void {
    this.percent = percent
    this.draw()
  }

  /** A button for a download that waits for its user; without `begin` there is none. */
  offerDownload(begin?: () => void): void {
    this.begin = begin
    this.draw()
  }

  private draw(): void {
    const { element, status, percent, begin } = this
    element.hidden = !status
    if (status && !element.isConnected) document.body.append(element)
    if (!status && element.parentElement === document.body) element.remove()
    const bar = html`
      <div class="proBarContainer">
        <progress class="downloadProBar" max="100" .value=${percent ?? 0} aria-label=${core.progress}></progress>
      </div>`
    render(
      html`
        <div><span class="downloadInfoLabel" role="status">${status}</span>${percent === undefined ? null : bar}</div>
        ${begin ? html`<button class="button downloadImg" aria-label=${text.download} @click=${begin}>${icon(download)}</button>` : null}
        ${percent === undefined ? null : html`<span class="percent">${percent}%</span>`}`,
      element,
    )
  }
}
