import { html, render } from 'lit'
import noPicture from 'lucide-static/icons/image-off.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { saveByBrowser } from '../../../../kit/saveByBrowser.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { text } from '../../texts.ts'
import type { ShownDocument } from '../ContentPlugin.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { documentAddress } from '../documentAddress.ts'
import { documentPicture } from '../documentPicture.ts'
import { typeIcon } from '../typeIcon.ts'
import type { Served } from '../ZynPlugin.ts'
import { openOnPhone, opensOnPhone } from './openOnPhone.ts'
import { playFilm } from './playFilm.ts'
import { findPages, hasPages, showPages } from './showPages.ts'

interface Manner {
  /** Of the viewer. */
  until: AbortSignal
  /** What whoever has opened the viewer with it knows of it. */
  shown?: ShownDocument
  /** Hears that its user wants to open it. */
  press(page: DocumentPage): void
}

/** One document in the viewer: its picture, or its name and the way to open it. */
export class DocumentPage {
  readonly element = Object.assign(globalThis.document.createElement('div'), { className: 'page-of' })
  document!: AttachedDocument
  readonly isImage: boolean
  readonly isFilm: boolean
  #isDrawn = false
  /** Ends what runs in it: a film, or pages. */
  #running?: AbortController

  constructor(
    private readonly plugin: Served,
    document: AttachedDocument,
    private readonly manner: Manner,
  ) {
    this.know(document)
    const kind = contentTypeOf(plugin.edition, document.type)
    this.isImage = manner.shown?.isImage ?? kind === 'IMAGE'
    this.isFilm = kind === 'VIDEO'
    manner.until.addEventListener('abort', () => this.leave(), { once: true })
  }

  /** Whoever opens the viewer may know less of a document than the server. */
  know(document: AttachedDocument): void {
    this.document = document
    this.element.id = document.id
    this.element.setAttribute('data-doctype', document.documentType)
  }

  /** Whether a press on its name leads anywhere. */
  get canOpen(): boolean {
    const { settings, edition } = this.plugin
    if (this.isImage) return false
    return settings.isHosted ? !this.isFilm || edition.can.turnToFiles : opensOnPhone(this.plugin, this.document)
  }

  /** Draws itself once its user is no more than a page away. */
  comeNear(): void {
    if (this.#isDrawn) return
    this.#isDrawn = true
    const address = this.manner.shown?.address
    if (this.isImage) this.#drawPicture(address)
    else if (address) render(showPages(this.plugin, this.document, address), this.element)
    else this.#drawName()
  }

  #drawPicture(address?: string): void {
    const image = address
      ? Object.assign(new Image(), { alt: this.document.description || this.document.name, src: address })
      : documentPicture(this.plugin, this.document, this.manner.until)
    image.loading = 'eager' // it is the next one
    image.className = 'previewImage'
    const failed = (): void => {
      this.#drawName()
      this.#isDrawn = false // it may come when its user returns to it
    }
    image.addEventListener('error', failed, { once: true })
    render(image, this.element)
  }

  #drawName(): void {
    const { isImage, document } = this
    const kind = contentTypeOf(this.plugin.edition, document.type)
    const known = html`<span class="mark">${isImage ? icon(noPicture) : typeIcon(kind)}</span><strong>${document.name}</strong>`
    const note = isImage ? text.noPicture : text.noPreview + document.type.toLowerCase()
    render(
      this.canOpen
        ? html`<button type="button" class="htmlFileName" @click=${() => this.manner.press(this)}>
            ${known}<span class="button primary">${this.isFilm ? text.play : text.open}</span>
          </button>`
        : html`<div class="htmlFileName">${known}<span>${note}</span></div>`,
      this.element,
    )
  }

  /** In the phone's own viewer, which gives back when; in a page of the server in its place here. */
  async open(): Promise<number | undefined> {
    const { plugin, document } = this
    if (!plugin.settings.isHosted) return openOnPhone(plugin, document)
    this.leave()
    if (this.isFilm) await this.#play()
    else if (hasPages(plugin, document)) await this.#showPages()
    else saveByBrowser(documentAddress(plugin, document.id, document.type), document.name)
    return undefined
  }

  async #play(): Promise<void> {
    this.#running = new AbortController()
    const place = Object.assign(globalThis.document.createElement('div'), { className: 'film' })
    render(place, this.element)
    await playFilm(this.plugin, this.document, place, this.#running.signal)
  }

  async #showPages(): Promise<void> {
    const running = new AbortController()
    this.#running = running
    const address = await findPages(this.plugin, this.document)
    if (address && !running.signal.aborted) render(showPages(this.plugin, this.document, address), this.element)
  }

  /** Its user has gone on: he comes back to its name. */
  leave(): void {
    if (!this.#running) return
    this.#running.abort()
    this.#running = undefined
    this.#drawName()
  }
}
