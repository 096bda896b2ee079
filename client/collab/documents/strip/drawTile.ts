/*
 * Builds one button per document, filled with its picture or with its type and name, and puts a
 * sign on deleted or unsent ones. Kind and sign are worked out once, when the tile is made; later
 * only a failing picture changes it, by falling back to the words.
 */
import { html, render } from 'lit'
import phone from 'lucide-static/icons/smartphone.svg?raw'
import trash from 'lucide-static/icons/trash-2.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { type AttachedDocument, isDeleted } from '../../../../wire/documents/documentXml.ts'
import { text } from '../../texts.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { documentPicture } from '../documentPicture.ts'
import { typeIcon } from '../typeIcon.ts'
import type { Served } from '../ZynPlugin.ts'

/** By these page scripts know what they have found. */
function nameElement(element: HTMLElement, { id, name, type, documentType }: AttachedDocument, isImage: boolean): void {
  element.id = id
  // Joined in a fixed order: id 5, name a.png, type png and document type Plan give
  // 5~SEP~a.png~SEP~png~SEP~Plan.
  element.setAttribute('fileInfo', [id, name, type, documentType].join('~SEP~'))
  element.setAttribute('cType', isImage ? 'I' : 'O')
}

const sign = (name: string, drawing: string, tone: string) =>
  html`<span class="mark ${tone}" role="img" aria-label=${name}>${icon(drawing)}</span>`

/** One document in a strip: its picture, or its type and name. */
export function drawTile(plugin: Served, document: AttachedDocument, press: () => void, until: AbortSignal): HTMLElement {
  const { id, name, type } = document
  const kind = contentTypeOf(plugin.edition, type)
  // The parameter document hides the global one, hence globalThis.
  const tile = Object.assign(globalThis.document.createElement('button'), { type: 'button', title: name, className: 'document' })
  const image = kind === 'IMAGE' && documentPicture(plugin, document, until)
  // Deletion comes first: a deleted document whose id starts with # shows only the sign for
  // deleted.
  const state = isDeleted(document) ? sign(text.deleted, trash, 'bad') : id.startsWith('#') ? sign(text.onThisPhone, phone, 'unsent') : null
  const draw = (hasPicture: boolean): void => {
    for (const style of ['file', 'card-panel']) tile.classList.toggle(style, !hasPicture)
    const words = hasPicture ? null : html`<b>${typeIcon(kind)} ${type.toUpperCase()}</b><span>${name}</span>`
    // Most are pictures without a sign, and there may be hundreds.
    if (words || state) render(html`${words}${state}`, tile)
  }
  tile.classList.toggle('gone', isDeleted(document))
  // The names go on the picture if there is one, otherwise on the button, so the id isn't given
  // twice.
  nameElement(image || tile, document, Boolean(image))
  if (image) {
    image.className = 'attachedFile'
    image.addEventListener('error', () => {
      image.remove()
      // The picture has left with its id, so the button takes over the names, still marked as an
      // image.
      nameElement(tile, document, true)
      draw(false)
    })
    // Appended before the first draw, so a sign comes after the picture.
    tile.append(image)
  }
  draw(Boolean(image))
  tile.addEventListener('click', press)
  return tile
}
