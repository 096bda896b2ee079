import { html, render } from 'lit'
import { text } from '../../texts.ts'

/** How far a download is, and the way out of it: a film takes minutes on a poor network. */
export function drawDownload(cancel: () => void): { element: HTMLElement; moved(come: number, of: number): unknown } {
  const element = Object.assign(document.createElement('div'), { className: 'loadingPanelContainer' })
  const draw = (come = 0, of = 0): unknown =>
    render(
      html`${of ? html`<progress max=${of} .value=${come} aria-label=${text.downloading}></progress>` : null}
        <button type="button" class="button" @click=${cancel}>${text.cancel}</button>`,
      element,
    )
  draw()
  return { element, moved: draw }
}
