/*
 * Joins the search header to the list of documents and holds what both need. After its first
 * drawing it emits `start`, on which the library around it may begin to load, and follows the
 * sandbox for documents and failures. Words from the header's `onSearch` are kept here and handed
 * down to the view.
 */
import { html, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import type { ContentData } from '../../../wire/fieldForce/contents.ts'
import { drawFailure } from '../../host/drawWaiting.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import './ContentHeaderComponent.ts'
import type { ContentSandbox } from './ContentSandbox.ts'
import './ContentViewComponent.ts'

/** What the header says when a search has ended. */
const searchCanceled = 'search canceled'

/** The header with the search, and the documents below it. */
@customElement('content-home')
export class ContentHomeComponent extends HostElement {
  @input(undefined, { attribute: false }) sandbox!: ContentSandbox
  @input(undefined, { attribute: false }) isAlone = false
  @state() private contentData?: ContentData
  @state() private failure = ''
  @state() private searchValue = ''

  protected override firstUpdated(): void {
    this.emit('start')
    // An empty value is passed over, so documents that are already shown stay where they are.
    this.follow(this.sandbox.contentList$, (data) => {
      if (data) this.contentData = data
    })
    this.follow(this.sandbox.failure$, (failure) => {
      this.failure = failure
    })
  }

  private readonly search = ({ detail: typed }: CustomEvent<string>): void => {
    this.searchValue = typed === searchCanceled ? '' : typed
  }

  protected override render(): TemplateResult {
    const { contentData: data, sandbox, failure } = this
    // A failure takes the whole place just while no documents have come; a later one leaves the
    // header and the list standing. The retry loads the list again through the sandbox.
    if (!data && failure) return drawFailure(failure, () => void sandbox.loadContentList('DUMMY'))
    return html`<content-header
        .sandbox=${sandbox}
        .isAlone=${this.isAlone}
        .docReferences=${data?.userDocContents ?? []}
        .references=${data?.refSerList ?? []}
        @onSearch=${this.search}
      ></content-header>
      <content-view .sandbox=${sandbox} .contents=${data?.userDocContents} .searchValue=${this.searchValue}></content-view>`
  }
}
