import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { repeat } from 'lit/directives/repeat.js'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { shownRows } from '../shownRows.ts'
import './ContentCardComponent.ts'
import type { ContentSandbox } from './ContentSandbox.ts'
import { nameOf } from './groupContents.ts'

/** Documents below one heading. */
@customElement('content-list')
export class ContentListComponent extends HostElement {
  @input(undefined, { attribute: false }) sandbox!: ContentSandbox
  /** There are more than are shown, and its link offers them. */
  @input(undefined, { attribute: false }) showAll = true
  @input('refserdescr') refSerDescr = ''
  @input(undefined, { attribute: false }) displayLength = 10
  @input(undefined, { attribute: false }) contentList: readonly ContentRecord[] = []
  @input(undefined, { attribute: false }) isSearchResult = false
  @input(undefined, { attribute: false }) searchValue = ''

  private readonly onSelect = ({ detail: content }: CustomEvent<ContentRecord>): void => {
    const { docId: ID, fileType: TYPE, docName } = content
    this.sandbox.onFilePreview.next([{ ID, TYPE, NAME: docName || nameOf(content) }])
  }

  private readonly toggle = (): void => {
    this.showAll = !this.showAll
  }

  protected override render(): TemplateResult {
    const { contentList, isSearchResult, searchValue, sandbox } = this
    const most = isSearchResult ? contentList.length : this.displayLength
    const { rows, link } = shownRows(contentList, most, !this.showAll, this.toggle)
    const heading = this.refSerDescr.replace('_', ' ')
    return html`<h2 class="list-head sorting"><span>${heading}${isSearchResult ? ` · ${contentList.length}` : ''}</span>${link === nothing ? html`<span class="button"></span>` : link}</h2>
      <div class="list shelf">
        ${repeat(
          rows,
          ({ docId }) => docId,
          (content) =>
            html`<content-card .sandbox=${sandbox} .content=${content} .searchValue=${searchValue} @onSelect=${this.onSelect}></content-card>`,
        )}
      </div>`
  }
}
