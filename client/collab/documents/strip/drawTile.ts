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
export function nameElement(element: HTMLElement, { id, name, type, documentType }: AttachedDocument, isImage: boolean): void {
  element.id = id
  element.setAttribute('fileInfo', [id, name, type, documentType].join('~SEP~'))
  element.setAttribute('cType', isImage ? 'I' : 'O')
}

const sign = (name: string, drawing: string, tone: string) =>
  html`<span class="mark ${tone}" role="img" aria-label=${name}>${icon(drawing)}</span>`

/** One document in a strip: its picture, or its type and name. */
export function drawTile(plugin: Served, document: AttachedDocument, press: (address?: string) => void, until: AbortSignal): HTMLElement {
  const { id, name, type } = document
  const contentType = contentTypeOf(plugin.edition, type)
  const tile = Object.assign(globalThis.document.createElement('button'), { type: 'button', title: name })
  const image = contentType === 'IMAGE' && documentPicture(plugin, document, until)
  const draw = (hasPicture: boolean): void => {
    tile.className = `document ${hasPicture ? '' : 'file card-panel'} ${isDeleted(document) ? 'gone' : ''}`
    const words = hasPicture ? null : html`<b>${typeIcon(contentType)} ${type.toUpperCase()}</b><span>${name}</span>`
    const state = isDeleted(document)
      ? sign(text.deleted, trash, 'bad')
      : id.startsWith('#')
        ? sign(text.onThisPhone, phone, 'unsent')
        : null
    render(html`${image || null}${words}${state}`, tile)
  }
  nameElement(image || tile, document, Boolean(image))
  if (image) {
    image.className = 'attachedFile'
    image.addEventListener('error', () => {
      image.hidden = true
      draw(false)
    })
  }
  draw(Boolean(image))
  tile.addEventListener('click', () => press(image ? image.src : undefined))
  return tile
}
