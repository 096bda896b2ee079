import { html, render } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { placeAt } from '../../../../kit/popups/placeAt.ts'
import { openPopup } from '../../../../kit/popups/popup.ts'
import { text } from '../../texts.ts'
import type { Content } from '../WallToWallPanel.ts'

interface PopupOption {
  text: string
  icon?: Content
  /** Further style names, such as "bad" for what destroys. */
  style?: string
  /** The option stands there, but can't be chosen now. */
  disabled?: boolean
  run: () => unknown
}

/** A short menu, until one of its options is chosen: from below on a phone, at the button that opened it where there is room. */
export class PopupOptions {
  readonly element = document.createElement('div')
  private close = (): void => {}

  constructor(
    /** Spoken only, unless the menu is `headed` by it. */
    private readonly title: string,
    options: readonly PopupOption[],
    private readonly styles: { option?: string; label?: string; headed?: boolean } = {},
  ) {
    Object.assign(this.element, { className: 'sheet options', role: 'dialog', ariaLabel: title })
    this.updateCont(options)
  }

  /** Changes the options, also while the menu is open. */
  updateCont(options: readonly PopupOption[]): void {
    const { option: panel = '', label = '', headed } = this.styles
    const draw = ({ text, icon, style = '', disabled = false, run }: PopupOption) => html`
      <div id="PopupOptions_updateCont_optionContainerPanel" class=${panel}>
        <button id="PopupOptions_updateCont_${text}" class="row short ${label} ${style} ${disabled ? 'away' : ''}" ?disabled=${disabled} @click=${() => this.choose(run)}>
          ${icon}<span>${text}</span>
        </button>
      </div>`
    const head = html`<div class="sheet-head">
      <h2>${this.title}</h2><button class="button" aria-label=${text.close} @click=${() => this.hide()}>${icon(x)}</button>
    </div>`
    render(html`${headed ? head : null}${options.map(draw)}`, this.element)
  }

  /** The menu stays until an option is chosen, or the page that opened it is left. */
  show(until: AbortSignal, button?: Pick<Element, 'getBoundingClientRect'>): void {
    this.hide()
    this.element.style.setProperty('--at-button', button ? placeAt(button) : '')
    this.close = openPopup(this.element, { glass: 'bgGlass', dismiss: () => this.hide(), outside: true, until })
  }

  hide(): void {
    this.close()
  }

  private choose(run: () => unknown): void {
    this.hide() // first: what the option opens has the user
    run()
  }
}
