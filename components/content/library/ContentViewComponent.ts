/*
 * Draws the main area of the library in one of three states: the waiting rows, the documents in
 * groups, or the result of a search. The documents come in from outside, while the filters and the
 * order are followed from the service of the sandbox, so a change of either draws the groups anew.
 * The button for adding hands over to the page and reports back through onContentAttached of the
 * sandbox.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import library from 'lucide-static/icons/library.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { waitingRows } from '../../../kit/rows/waitingRows.ts'
import { shared } from '../../../kit/shared.ts'
import { onPage } from '../../../kit/window.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { tellUser } from '../../host/messages.ts'
import { callPage } from './callPage.ts'
import './ContentListComponent.ts'
import type { ContentSandbox } from './ContentSandbox.ts'
import './ContentSearchComponent.ts'
import type { ContentChoice } from './ContentService.ts'
import { groupContents } from './groupContents.ts'

/** The documents below their headings, or those that a search has found. */
@customElement('content-view')
export class ContentViewComponent extends HostElement {
  @input(undefined, { attribute: false }) sandbox!: ContentSandbox
  /** Nothing while they are on their way. */
  @input(undefined, { attribute: false }) contents?: readonly ContentRecord[]
  @input('searchvalue') searchValue = ''
  @state() private choice!: ContentChoice

  /**
   * The choice has to be there before the first drawing, as groupContents reads it. The subject
   * holds a value from the start, so following it here, ahead of render, fills it in time.
   */
  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('sandbox'))
      this.follow(this.sandbox.service.choice$, (choice) => {
        this.choice = choice
      })
  }

  /** The form of the document plugins asks for the files; the library hears of each that has come, also where it has waited on the phone. */
  private readonly addContent = (): void => {
    const done = ({ DOC_ID }: { DOC_ID: string }): void => {
      const tell = (): void => this.sandbox.onContentAttached.next()
      // An id such as "#1" marks a document that still waits on the phone: the library is told
      // when it has arrived. With another id it is told at once.
      if (DOC_ID.startsWith('#')) {
        void tellWaiting()
        onPage<(id: string, arrived: () => void) => void>('hearArrival')?.(DOC_ID, tell)
      } else tell()
    }
    callPage('saveDocInContentLibrary', { done }, 'done')
  }

  protected override render(): TemplateResult {
    const { contents, searchValue, sandbox } = this
    if (searchValue)
      return html`<content-search .sandbox=${sandbox} .searchValue=${searchValue} .docContents=${contents ?? []}></content-search>`
    // The right to add is asked only when the documents are there, since the sandbox sets the
    // rights of an answer just before it shows its rows.
    return html`${contents ? this.drawGroups(contents) : waiting}${
      contents && sandbox.may('A')
        ? html`<button type="button" class="button primary afloat ${sandbox.getHostUrl() ? 'clm-mob-add-button' : 'clm-add-button'}" @click=${this.addContent}>${icon(plus)} Add</button>`
        : nothing
    }`
  }

  private drawGroups(contents: readonly ContentRecord[]): unknown {
    const groups = groupContents(contents, this.choice)
    // No groups can mean two things: with documents at hand the filters have hidden them all,
    // otherwise there is nothing to show.
    if (!groups.length)
      return html`<p class="empty">${icon(library)}<strong>${contents.length ? 'No document is left' : 'There are no documents yet'}</strong>
        ${contents.length ? 'Take away one of the filters above.' : nothing}</p>`
    return groups.map(
      ({ refSerDescr, contents: found }) =>
        html`<content-list .sandbox=${this.sandbox} .refSerDescr=${refSerDescr} .contentList=${found}></content-list>`,
    )
  }
}

/** Once for all that were added together. */
const tellWaiting = shared(() =>
  tellUser('The server can’t be reached. What you have added waits on this phone and will be sent by itself.'),
)

/**
 * Stands only for documents that are undefined; an empty array goes to drawGroups.
 */
const waiting = html`<div class="list clm-loader-container" role="status" aria-label="The documents are on their way">
  ${waitingRows()}
</div>`
