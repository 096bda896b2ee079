import { html, render } from 'lit'
import drawing from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { openPopup } from '../../../../kit/popups/popup.ts'
import { text } from '../../texts.ts'
import type { Content } from '../WallToWallPanel.ts'

/** A popup around what its caller puts in. A popup without a close label is closed by a tap beside it. */
export class ZynPopupPanel {
  readonly element = document.createElement('div')
  readonly container = document.createElement('div')
  /** What Escape, "x" and a tap outside do. Undefined where only the popup's own buttons may close it. */
  dismiss: (() => void) | undefined = () => this.hide()
  private close = (): void => {}

  constructor(
    readonly closeLabel: boolean,
    gradient = false,
    extraStyle = '',
    private readonly glass = true,
  ) {
    this.element.className = 'poupPanel popup_container'
    this.element.role = 'dialog'
    const ground = gradient || extraStyle.trim() ? 'bubbleBox-grad' : 'bubbleBox-no-grad'
    this.container.className = `zynpopupPnl-container ${ground} ${extraStyle}`.trim()
    this.element.append(this.container)
    if (closeLabel) this.addWidget(this.drawClose())
  }

  addWidget(content: Content): void {
    const cell = document.createElement('div')
    render(content, cell)
    this.container.append(cell)
  }

  /** The popup stays until `hide`, or until the page that it belongs to is left. */
  show(until?: AbortSignal): void {
    if (this.element.isConnected) return
    this.close = openPopup(this.element, {
      glass: this.glass ? 'bgGlass' : undefined,
      dismiss: () => this.dismiss?.(),
      until,
      outside: !this.closeLabel,
    })
  }

  hide(): void {
    this.close()
  }

  private drawClose(): Content {
    return html`<button class="button zynpopUpPnl-close close" aria-label=${text.close} @click=${() => this.dismiss?.()}>${icon(drawing)}</button>`
  }
}

/** A small dialog of the sign-in. */
export class PasswordBubblePopup extends ZynPopupPanel {
  constructor(closeLabel: boolean) {
    super(closeLabel)
    this.container.className = 'passwordBubbleBox'
  }
}
