import { html, render } from 'lit'
import drawing from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { openPopup } from '../../../../kit/popups/popup.ts'
import { text } from '../../texts.ts'
import type { Content, Place } from '../WallToWallPanel.ts'
import { ZynColumnLayout } from '../ZynColumnLayout.ts'

const slides = ['leftToRight', 'rightToLeft', 'rightToCenter'] as const

const part = (className: string): HTMLElement => Object.assign(document.createElement('div'), { className })

/** A panel that slides in over a part of the page, with a header, a content that scrolls and a footer. */
export class ZynSliderPopupPanel {
  readonly element = part('zynSliderPopupPanel')
  private readonly header = part('sliderOuterHeader')
  private readonly content = part('sliderContent')
  private readonly footer = part('sliderOuterFooter')
  private readonly columns: Partial<Record<Place, Content>> = {}
  private close = (): void => {}

  /** Sizes in percent of the window; never smaller than what a thumb can use. */
  constructor(
    width = 40,
    height = 40,
    private readonly slide: (typeof slides)[number] = 'leftToRight',
  ) {
    const container = part('sliderMainCantainer')
    container.append(this.header, this.content, this.footer)
    this.element.append(container)
    this.element.role = 'dialog'
    Object.assign(this.element.style, { width: `${width}%`, height: `${height}%` })
    this.drawHeader()
  }

  setTitle(title: string): void {
    this.element.ariaLabel = title
    this.setHeaderAt(html`<h2 class="titleLabel">${title}</h2>`, 3)
  }

  setHeaderAt(content: Content, place: Place): void {
    this.columns[place] = content
    this.drawHeader()
  }

  setContent(content: Content): void {
    render(content, this.content)
  }

  setFooter(content: Content): void {
    render(content === null ? null : html`<div class="sliderFooter">${content}</div>`, this.footer)
  }

  /** The panel stays until it is closed, or the page that it belongs to is left. */
  show(until: AbortSignal): void {
    this.close()
    this.addSlideInStyle()
    this.close = openPopup(this.element, { dismiss: () => this.hide(), outside: true, until })
  }

  hide(): void {
    this.close()
  }

  private addSlideInStyle(): void {
    this.element.classList.add(`zynSliderPnl-${this.slide}-slideIn`)
  }

  private drawHeader(): void {
    const close = html`<button class="button zynSliderCloseBtn" aria-label=${text.close} @click=${() => this.hide()}>${icon(drawing)}</button>`
    render(html`<div class="sliderHeader">${ZynColumnLayout.getLayout('three', this.columns)}</div>${close}`, this.header)
  }
}
