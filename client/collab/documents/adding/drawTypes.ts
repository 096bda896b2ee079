/*
 * Draws the document types of a record as a list to choose from. `whyClosed` of the selection
 * decides for each type: an empty string leaves it open, any other text closes it. The refresh
 * button runs `begin` of the form again.
 */
import { html, type TemplateResult } from 'lit'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import refresh from 'lucide-static/icons/refresh-cw.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import type { DocumentType } from '../../../../wire/documents/documentTypes.ts'
import { text } from '../../texts.ts'
import { typeIcon } from '../typeIcon.ts'
import type { AddForm } from './AddForm.ts'
import { contentTypesOf } from './recordTakes.ts'

/**
 * A maximum of 0 or none means no upper limit, and then the minimum isn't told either.
 */
const countText = ({ attached, minAttachmentRequired: least, maxAttachmentAllowed: most }: DocumentType): string =>
  most ? fillIn(text.attachedOf, attached, least, most) : fillIn(text.attached, attached)

/** What the new documents are to their record. A type that takes no more, or nothing from here, can be read, but not chosen. */
export function drawTypes(form: AddForm): TemplateResult {
  const row = (type: DocumentType): TemplateResult => {
    const whyClosed = form.selection.whyClosed(type)
    const isClosed = whyClosed !== ''
    // A type without kinds shows the reason why it is closed. One that is merely full still has
    // kinds, so it shows its count instead. The icon is specific only where there is exactly one
    // kind.
    const kinds = contentTypesOf(form.plugin, type)
    // `aria-disabled` leaves the button reachable for screen readers, but it still gets clicks, so
    // the handler itself has to stop them.
    return html`<button type="button" class="row selectionFeed ${isClosed ? 'away' : ''}" aria-disabled=${isClosed}
      @click=${() => isClosed || form.chooseType(type)}>
      <span class="mark square">${typeIcon(kinds.length === 1 ? kinds[0] : undefined)}</span>
      <span><strong class="docTypeDesc">${type.docType}</strong><small class="attachedDesc">${kinds.length ? countText(type) : whyClosed}</small></span>
      ${isClosed ? null : icon(chevronRight)}
    </button>`
  }
  return html`<div class="sheet-head"><h2>${form.title}</h2>
      <button type="button" class="button doneButton" aria-label=${text.refresh} @click=${() => void form.begin()}>${icon(refresh)}</button>
      <button type="button" class="button cBackButton" aria-label=${text.close} @click=${form.back}>${icon(x)}</button></div>
    <div class="list">${form.types.map(row)}</div>`
}
