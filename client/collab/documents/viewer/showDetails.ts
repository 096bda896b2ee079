/*
 * Puts a small dialog with a document's name, kind and place in its record into a popup. The type
 * is looked up in the edition's table first, and the result feeds both the title and the icon.
 */
import { html, render } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { openPopup } from '../../../../kit/popups/popup.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { text } from '../../texts.ts'
import { contentTypeOf, labelOf } from '../contentTypes.ts'
import { typeIcon } from '../typeIcon.ts'
import type { Served } from '../ZynPlugin.ts'

/** What kind of file a document is, and what it is to its record. */
export function showDetails({ edition }: Served, { name, type, documentType }: AttachedDocument, until: AbortSignal): void {
  const kind = contentTypeOf(edition, type)
  // A type the edition doesn't know still gets a title: "dwg" would give "DWG" followed by
  // text.file.
  const title = (kind ? labelOf(kind) : type.toUpperCase()) + text.file
  const sheet = Object.assign(document.createElement('div'), {
    className: 'sheet options sorterMenuPopupContainer',
    role: 'dialog',
    ariaLabel: title,
  })
  render(
    html`<div class="sheet-head">
        <h2>${title}</h2>
        <button type="button" class="button popupClose" aria-label=${text.close} @click=${() => close()}>${icon(x)}</button>
      </div>
      <div class="row">
        <span class="mark square">${typeIcon(kind)}</span>
        <span><strong>${name}</strong><small>${documentType}</small></span>
      </div>`,
    sheet,
  )
  // The template's click handler names `close` before this line sets it; that works because the
  // arrow reads it only on a click.
  const close = openPopup(sheet, { glass: 'bgGlass', dismiss: () => close(), outside: true, until })
}
