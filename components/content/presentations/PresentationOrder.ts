/*
 * Draws the selected brands of a `BrandChoice`, each with its selected documents as tiles, and
 * lets the user drag the tiles into another order. A drag yields two positions, from which a
 * reordered array is made and handed to the choice. No order is kept here: each render filters the
 * choice afresh.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { repeat } from 'lit/directives/repeat.js'
import grip from 'lucide-static/icons/grip-vertical.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { documentPath } from '../../../wire/documents/documentPath.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { fileDrawing, isPicture } from '../fileIcon.ts'
import type { BrandChoice, ChosenBrand, ChosenContent } from './BrandChoice.ts'
import { moved } from './DragList.ts'
import { draggable } from './draggable.ts'

/** All that a presentation shows, brand by brand. Documents move within their brand. */
@customElement('presentation-order')
export class PresentationOrder extends HostElement {
  @input(undefined, { attribute: false }) choice!: BrandChoice

  protected override render(): TemplateResult {
    const brands = this.choice.brands.filter(({ selected }) => selected)
    return html`${brands.map((brand) => html`<h3 class="list-head">${brand.description}</h3>${this.drawDocuments(brand)}`)}`
  }

  private drawDocuments(brand: ChosenBrand): TemplateResult {
    const chosen = brand.brandContents.filter(({ selected }) => selected)
    // A brand can be selected without any of its documents; its heading then stands above this
    // note.
    if (!chosen.length) return html`<p class="note">No documents</p>`
    // The positions count the tiles that were drawn, so `moved` has to work on `chosen` and not on
    // all of `brandContents`. `choice` stays the same object, so Lit sees no change of the
    // property and needs `requestUpdate` to draw the new order.
    const order = (from: number, to: number): void => {
      this.choice.order(brand, moved(chosen, from, to))
      this.requestUpdate()
    }
    return html`<div class="documents line ordering">
      <div class="thumbnailView" id=${brand.brand_code.trim()} ${draggable(order)}>
        ${repeat(
          chosen,
          ({ docId }) => docId,
          (content) => drawDocument(content),
        )}
      </div>
    </div>`
  }
}

function drawDocument({ docId, docName, docType }: ChosenContent): TemplateResult {
  const handle = html`<button type="button" class="drag-icon" aria-label="Move ${docName}">${icon(grip)}</button>`
  const path = documentPath(docId, docType, { ENTERPRISE: 'Ruvora' }, true)
  return isPicture(docType)
    ? html`<div class="document"><img src=${belowServer(path)} alt=${docName}>${handle}</div>`
    : html`<div class="document file"><b>${icon(fileDrawing(docType))} ${docType.toUpperCase()}</b><span>${docName}</span>${handle}</div>`
}
