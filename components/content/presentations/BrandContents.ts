/*
 * Draws one brand's documents with ticks and handles, and passes each action on to the BrandChoice
 * it was given. That object changes the brand in place, and the brand is the very object that the
 * list of brands holds too. Lit can't notice such a change, so a change that went through ends in
 * changed(), which redraws here and emits onChange for whoever opened the panel. Where BrandChoice
 * answers false, nothing has changed and the user is told why.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { repeat } from 'lit/directives/repeat.js'
import { HostElement, input } from '../../host/HostElement.ts'
import { tellUser } from '../../host/messages.ts'
import { counted } from '../counted.ts'
import type { BrandChoice, ChosenBrand, ChosenContent } from './BrandChoice.ts'
import { countChosen } from './BrandChoice.ts'
import { moved } from './DragList.ts'
import { draggable } from './draggable.ts'
import { drawOrdered, drawThumbnail, drawTick } from './drawContents.ts'

/** The documents of one brand: which of them are shown, and in which order. */
@customElement('brand-contents')
export class BrandContents extends HostElement {
  @input(undefined, { attribute: false }) brand!: ChosenBrand
  @input(undefined, { attribute: false }) choice!: BrandChoice

  private changed(): void {
    this.requestUpdate()
    this.emit('onChange')
  }

  /**
   * selectBrand turns the brand's own flag and gives the new value to its documents, so the tick
   * in the list of brands changes along with these.
   */
  private readonly selectContents = (): void => {
    if (this.choice.selectBrand(this.brand)) this.changed()
    else void tellUser('Brand is important, cannot be deselected.')
  }

  private selectBrandContent(content: ChosenContent): void {
    if (this.choice.selectBrandContent(this.brand, content)) this.changed()
    else void tellUser('Brand is important, content cannot be deselected.')
  }

  protected override render(): TemplateResult {
    const { brand } = this
    const { brandContents } = brand
    // Without this return, 0 chosen of 0 documents would draw Select All as ticked.
    if (!brandContents.length) return html`<p class="empty">There are no documents of this brand yet.</p>`
    const chosen = countChosen(brand)
    const all = { name: 'Select All', isTicked: chosen === brandContents.length, tick: this.selectContents }
    // moved gives the whole list, so order has nothing left to append: with A, B, C, moving 0 to 2
    // leaves B, C, then puts A at place 2, which makes B, C, A.
    const order = (from: number, to: number): void => {
      this.choice.order(brand, moved(brandContents, from, to))
      this.changed()
    }
    return html`<div class="list-head sorting"><span>${chosen} of ${counted(brandContents.length, 'document')}</span>${drawTick(all, 'Select All')}</div>
      <div class="list" ${draggable(order)}>
        ${repeat(
          brandContents,
          ({ docId }) => docId,
          (content) => this.drawRow(content),
        )}
      </div>`
  }

  private drawRow(content: ChosenContent): TemplateResult {
    const { docId, docName, docType, selected } = content
    const pages = this.choice.pagesOf(this.brand, content)
    return drawOrdered(
      { name: docName, isTicked: selected, tick: () => this.selectBrandContent(content) },
      html`<div class="row">
        ${drawThumbnail(docId, docType)}
        <span><strong>${docName}</strong><small>${docType.toUpperCase()}${pages ? ` · Pages ${pages.replaceAll(',', ', ')}` : nothing}</small></span>
      </div>`,
    )
  }
}
