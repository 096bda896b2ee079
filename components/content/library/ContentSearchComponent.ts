/*
 * Looks through the documents it is given for the words of a search and hands the matches to one
 * content-list under a single heading, or says in words that there are none.
 */
import { html, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import drawing from 'lucide-static/icons/file-search.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import './ContentListComponent.ts'
import type { ContentSandbox } from './ContentSandbox.ts'
import { SearchByPipe } from './SearchByPipe.ts'

/** What was found among all documents, whatever the list shows. */
@customElement('content-search')
export class ContentSearchComponent extends HostElement {
  @input(undefined, { attribute: false }) sandbox!: ContentSandbox
  @input('searchvalue') searchValue = ''
  @input(undefined, { attribute: false }) docContents: readonly ContentRecord[] = []

  protected override render(): TemplateResult {
    // Worked out anew at each drawing, so the result can't lag behind the documents or the typed
    // text.
    const found = SearchByPipe.transform(this.docContents, this.searchValue)
    if (!found.length)
      return html`<p class="empty" role="status">${icon(drawing)}<strong>No document for “${this.searchValue.trim()}”</strong>Descriptions and series were searched, too.</p>`
    // The heading is plain text and goes as an attribute; the sandbox and the records are objects
    // and have to go as properties.
    return html`<content-list
      .sandbox=${this.sandbox}
      refSerDescr="Search Results"
      .contentList=${found}
      .isSearchResult=${true}
      .searchValue=${this.searchValue}
    ></content-list>`
  }
}
