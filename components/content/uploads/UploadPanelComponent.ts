/*
 * Shows uploads grouped by category, and lets the user abort one that hasn't arrived yet. Each
 * status comes in through `take`, which files it in `result` by category and id; what is drawn
 * follows from there. An aborted file stays in `result` with a mark and is passed over when
 * drawing, so the panel vanishes once no other files are left.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { repeat } from 'lit/directives/repeat.js'
import check from 'lucide-static/icons/check.svg?raw'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { capital } from '../../../kit/texts/capital.ts'
import { onPage } from '../../../kit/window.ts'
import type { UploadEntry, UploadStatus } from '../../../wire/documents/uploadStatus.ts'
import { leaveOut } from '../../host/fallBackTo.ts'
import { HostElement } from '../../host/HostElement.ts'
import { fileDrawing } from '../fileIcon.ts'

interface Category {
  catagory: string
  uploadings: readonly UploadEntry[]
}

/** "content_library" is the name of an object. */
const wordsOf = (name: string): string => capital(name).replaceAll('_', ' ')

/** Files on their way to the server, while their user goes on working. */
@customElement('upload-panel')
export class UploadPanelComponent extends HostElement {
  @state() private result: readonly Category[] = []
  /** True while the list is shown. */
  @state() private minimize = true

  private get shown(): UploadEntry[] {
    return this.result.flatMap(({ uploadings }) => uploadings).filter(({ uploadingAborted }) => !uploadingAborted)
  }

  private get totalUpload(): number {
    return this.shown.length
  }

  /** Of a file that is known already, how it fares now. */
  take({ catagory, file }: UploadStatus): void {
    // For a new category this is a fresh object that `result` doesn't hold, by which the last step
    // tells whether to replace or to append.
    const known = this.result.find((one) => one.catagory === catagory) ?? { catagory, uploadings: [] }
    const isThere = known.uploadings.some(({ id }) => id === file.id)
    // A known file keeps its place and a new one goes to the end: with ids 1 and 2, a status for 2
    // gives 1 and the new 2. Arrays are made anew because Lit compares `result` by identity.
    const uploadings = isThere ? known.uploadings.map((one) => (one.id === file.id ? file : one)) : [...known.uploadings, file]
    const changed = { catagory, uploadings }
    this.result = this.result.includes(known) ? this.result.map((one) => (one === known ? changed : one)) : [...this.result, changed]
  }

  private readonly changeIcon = (): void => {
    this.minimize = !this.minimize
  }

  /** Goes at once; should the file have arrived before, the client tells of it again. */
  private abort(catagory: string, file: UploadEntry): void {
    // Marks a copy and files it like any other status. A later status with the same id replaces it
    // whole, so without the mark the file is shown again.
    this.take({ catagory, file: { ...file, uploadingAborted: 1 }, show: 1 })
    this.getEvent('abort', { id: file.id })
    this.abortUpload(file.id)
  }

  private getEvent(name: 'abort', data: { id: string }): void {
    this.emit(name, data)
  }

  private abortUpload(id: string): void {
    // Does nothing more where the page has no such function; the row is gone all the same.
    onPage<(id: string) => void>('abortUpload')?.(id)
  }

  protected override render(): unknown {
    const { shown, minimize, totalUpload } = this
    if (!totalUpload) return nothing
    // One unfinished file is enough to keep the Close button away. The check above matters here,
    // as `every` is true for an empty list.
    const isOver = shown.every(({ uploadSuccessful }) => uploadSuccessful)
    const close = (): void => {
      // Also drops the aborted files that were only marked.
      this.result = []
    }
    return html`<section class="uploads" aria-label="Uploads">
      <header><h2>Uploading ${totalUpload} files</h2>
        <button type="button" class="button" aria-expanded=${minimize} aria-label=${minimize ? 'Smaller' : 'Larger'} @click=${this.changeIcon}>${icon(chevronDown)}</button>
        ${isOver ? html`<button type="button" class="button" aria-label="Close" @click=${close}>${icon(x)}</button>` : nothing}
      </header>
      <div class="list ${minimize ? 'data' : 'notToDisplay'}">${this.result.map((one) => this.drawCategory(one))}</div>
    </section>`
  }

  private drawCategory({ catagory, uploadings }: Category): unknown {
    // Filtered again for each category, so that one with nothing but aborted files gets no
    // heading.
    const left = uploadings.filter(({ uploadingAborted }) => !uploadingAborted)
    if (!left.length) return nothing
    return html`<h3 class="list-head">${wordsOf(catagory)}</h3>
      ${repeat(
        left,
        ({ id }) => id,
        (file) => this.drawFile(catagory, file),
      )}`
  }

  private drawFile(catagory: string, file: UploadEntry): TemplateResult {
    const { name, size, type, iconUrl, completed, uploadSuccessful } = file
    // Only the label is rounded, 33.4 to "33 %"; the bar gets the exact value, on a scale up to
    // 100.
    const percent = `${Math.round(completed)} %`
    return html`<div class="row short">
      <span class="mark square">${iconUrl ? html`<img src=${iconUrl} alt="" @error=${leaveOut} />` : nothing}<span>${icon(fileDrawing(type))}</span></span>
      <span><strong class="oneLine">${name}</strong>${
        uploadSuccessful ? html`<small>${size} MB</small>` : html`<progress max="100" value=${completed} aria-label=${percent}></progress>`
      }</span>
      ${
        uploadSuccessful
          ? html`<span class="mark small good" role="img" aria-label="Uploaded">${icon(check)}</span>`
          : html`<button type="button" class="button" aria-label="Abort" @click=${() => this.abort(catagory, file)}>${icon(x)}</button>`
      }
    </div>`
  }
}
