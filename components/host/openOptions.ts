import { html, nothing, render } from 'lit'
import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../../kit/icon.ts'
import { placeAt } from '../../kit/popups/placeAt.ts'
import { openPopup } from '../../kit/popups/popup.ts'

export interface Option {
  text: string
  /** One of lucide's drawings. */
  drawing?: string
  isChosen?: boolean
  /** The option destroys something, or takes it from everybody. */
  isBad?: boolean
  run(): unknown
}

interface Menu {
  /** For screen readers. */
  title: string
  /** What the options are about. */
  head?: unknown
  options: readonly Option[]
  button: Element
  until: AbortSignal
}

/** A short menu, until one of its options is chosen: from below on a phone, at its button where there is room. */
export function openOptions({ title, head, options, button, until }: Menu): void {
  const box = Object.assign(document.createElement('section'), { className: 'sheet options', role: 'dialog', ariaLabel: title })
  box.style.setProperty('--at-button', placeAt(button))
  const choose = ({ run }: Option): void => {
    close() // first: what the option opens has the user
    run()
  }
  render(
    html`${head ? html`<div class="row short">${head}</div>` : nothing}${options.map(
      (
        one,
      ) => html`<button type="button" class="row short ${one.isBad ? 'bad' : ''}" aria-pressed=${one.isChosen ?? nothing} @click=${() => choose(one)}>
        ${one.drawing ? icon(one.drawing) : nothing}<span>${one.text}</span>${one.isChosen ? icon(check) : nothing}
      </button>`,
    )}`,
    box,
  )
  const close = openPopup(box, { glass: 'bgGlass', dismiss: () => close(), outside: true, until })
}
