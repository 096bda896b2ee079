import { html, type TemplateResult } from 'lit'
import { classMap } from 'lit/directives/class-map.js'
import { repeat } from 'lit/directives/repeat.js'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { text } from '../../texts.ts'
import type { DocumentsView } from './DocumentsView.ts'
import { drawTile } from './drawTile.ts'

/** The documents as tiles, in the order in which they came. A tile is made once, for a picture that loads again would blink. */
export function drawStrip(): (view: DocumentsView) => TemplateResult {
  const tiles = new Map<AttachedDocument, HTMLElement>()
  return (view) => {
    const { documents, plugin, ids, canAdd } = view
    const { refId, maxWidth, thumbnailWidth } = plugin.settings
    const tile = (document: AttachedDocument): HTMLElement => {
      const known = tiles.get(document) ?? drawTile(plugin, document, (address) => view.open(document, address), view.until)
      tiles.set(document, known)
      return known
    }
    return html`<div id="AttachPlugin_initthmb_Pnl" class=${classMap({ documents: true, line: Boolean(maxWidth), small: Boolean(thumbnailWidth) })}>
      <div class="thumbnailView" aria-busy=${!documents}>${documents ? repeat(documents, (one) => one, tile) : drawComing()}</div>
      ${documents?.length === 0 ? html`<p class="nothing">${text.noDocuments}</p>` : null}
      ${canAdd ? drawAdd(view) : null}
      <input type="hidden" id=${refId} .value=${ids.join(',')}>
    </div>`
  }
}

const drawComing = (): TemplateResult[] => [1, 2, 3].map(() => html`<span class="document skeleton"></span>`)

const drawAdd = ({ add }: DocumentsView): TemplateResult => html`<div class="sheet-foot">
    <button type="button" id="AttachPlugin_initthmb_ImgAdd" class="button primary attachedNewFile" title=${text.addAttachment} @click=${add}>
      ${icon(plus)} ${text.add}
    </button>
  </div>`
