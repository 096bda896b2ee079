import { html, type TemplateResult } from 'lit'
import library from 'lucide-static/icons/library.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { checkMark } from '../../../../kit/inputs/checkMark.ts'
import { debug } from '../../../../kit/log.ts'
import { waitingRows } from '../../../../kit/rows/waitingRows.ts'
import { type AttachedDocument, isDeleted } from '../../../../wire/documents/documentXml.ts'
import { documentList } from '../../../../wire/documents/recordDocuments.ts'
import { getFileExtension } from '../../../core/fileTypes.ts'
import { SearchField } from '../../../core/frame/lists/SearchField.ts'
import { text } from '../../texts.ts'
import { contentTypeOf } from '../contentTypes.ts'
import { hostOf } from '../documentAddress.ts'
import { typeIcon } from '../typeIcon.ts'
import type { Served } from '../ZynPlugin.ts'
import type { Chooser, ChooserManner } from './Chooser.ts'
import type { Found } from './ChosenFile.ts'

/** The record whose documents all records share. */
const owner = { object: 'content_library', refSeries: 'COLPST', refId: 'TRD' }

/** Documents that the server has already, to be chosen for a record. */
export class ContentLibraryPlugin implements Chooser {
  readonly styles = 'sheet lookup'
  #documents?: AttachedDocument[]
  #shown: AttachedDocument[] = []
  #typed = ''
  readonly #selected = new Set<AttachedDocument>()
  /** Why there is nothing to choose from. */
  #message = text.noDocuments

  constructor(
    private readonly plugin: Served,
    /** Offers only what can be chosen here. */
    private readonly takes: (name: string) => boolean,
    private readonly manner: ChooserManner,
  ) {}

  async load(): Promise<void> {
    const { edition } = this.plugin
    const answer = await edition.ask(documentList, owner, { server: hostOf(this.plugin), busy: false, signal: this.manner.until })
    if ('message' in answer) this.#message = answer.message
    const found = answer.kind === 'reply' ? answer.reply : []
    this.#documents = found.filter((one) => !isDeleted(one) && this.takes(one.name))
    this.#find(this.#typed)
  }

  #find(typed: string): void {
    debug(`currEnteredChars : ${typed}`)
    this.#typed = typed
    const wanted = typed.toUpperCase()
    this.#shown = (this.#documents ?? []).filter(({ name, description }) =>
      [name, description].some((words) => words.toUpperCase().includes(wanted)),
    )
    this.manner.redraw()
  }

  #toggle(document: AttachedDocument): void {
    if (!this.#selected.delete(document)) this.#selected.add(document)
    this.manner.redraw()
  }

  #done = (): void => {
    debug(() => `selectedDoc : ${JSON.stringify([...this.#selected])}`)
    this.manner.chosen([...this.#selected].map(({ id, name, description }): Found => ({ libraryId: id, name, description, size: 0 })))
  }

  draw(): TemplateResult {
    const found = this.#typed ? `${this.#shown.length} / ${this.#documents?.length ?? 0}` : ''
    return html`<div class="sheet-head"><h2>${text.library}</h2>
        <button type="button" class="button cBackButton" aria-label=${text.close} @click=${this.manner.back}>${icon(x)}</button>
        ${SearchField({ id: 'cnttSearch', panelId: 'cnttSearchPanel', found, find: (typed) => this.#find(typed) })}</div>
      <div class="rows" aria-busy=${!this.#documents}>${this.#drawRows()}</div>
      <div class="sheet-foot"><button type="button" class="button primary doneButton" @click=${this.#done}>${text.done}</button></div>`
  }

  #drawRows(): TemplateResult | TemplateResult[] {
    if (!this.#documents) return waitingRows()
    if (!this.#documents.length) return html`<p class="empty" role="status">${icon(library)}${this.#message}</p>`
    return this.#shown.map((one) => this.#drawRow(one))
  }

  #drawRow(document: AttachedDocument): TemplateResult {
    const { id, name, description } = document
    const isSelected = this.#selected.has(document)
    return html`<button type="button" class="row cnttConteneFeed ${isSelected ? 'selected-feed' : ''}" id="${id}~${name}~${description}~"
      role="checkbox" aria-checked=${isSelected} @click=${() => this.#toggle(document)}>
      ${checkMark()}<span class="mark square cnttContentImg">${typeIcon(contentTypeOf(this.plugin.edition, getFileExtension(name)))}</span>
      <span><strong>${name}</strong><small>${description}</small></span></button>`
  }
}
