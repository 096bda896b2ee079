/*
 * Shows the documents below one heading under two limits. `shownRows` first cuts the list to a
 * number and supplies the link that opens or closes the rest; `drawn` then says how many of those
 * rows have cards already. The others are represented by one empty element, and when the user
 * comes near it, another 25 cards are drawn. A tap on a card goes to the sandbox's
 * `onFilePreview`.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { repeat } from 'lit/directives/repeat.js'
import { whenNear } from '../../../kit/rows/whenNear.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { shownRows } from '../shownRows.ts'
import './ContentCardComponent.ts'
import type { ContentSandbox } from './ContentSandbox.ts'
import { nameOf } from './groupContents.ts'

/** As many cards as a phone draws between two keys. */
const step = 25

/** Documents below one heading. */
@customElement('content-list')
export class ContentListComponent extends HostElement {
  @input(undefined, { attribute: false }) sandbox!: ContentSandbox
  /** There are more than are shown, and its link offers them. */
  @input(undefined, { attribute: false }) showAll = true
  /**
   * HTML attribute names have no upper case, so the name is given here in lower case.
   */
  @input('refserdescr') refSerDescr = ''
  @input(undefined, { attribute: false }) displayLength = 10
  @input(undefined, { attribute: false }) contentList: readonly ContentRecord[] = []
  @input(undefined, { attribute: false }) isSearchResult = false
  @input(undefined, { attribute: false }) searchValue = ''

  /** How many have their cards by now. */
  @state() private drawn = step
  /** The room of the others, which come when their user is near. */
  private readonly away = Object.assign(document.createElement('div'), { className: 'rows-away' })

  protected override firstUpdated(): void {
    const drawMore = (): void => {
      this.drawn += step
    }
    // Watches one element that stays the same through all renders, so a single call is enough,
    // even while that element is out of the page.
    whenNear(this.away, drawMore, this.sandbox.until)
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    // Another search brings other rows, so the drawing starts again with the first 25.
    if (changed.has('searchValue')) this.drawn = step
  }

  private readonly onSelect = ({ detail: content }: CustomEvent<ContentRecord>): void => {
    const { docId: ID, fileType: TYPE, docName } = content
    this.sandbox.onFilePreview.next([{ ID, TYPE, NAME: docName || nameOf(content) }])
  }

  private readonly toggle = (): void => {
    this.showAll = !this.showAll
  }

  protected override render(): TemplateResult {
    const { contentList, isSearchResult, searchValue, sandbox } = this
    // A search result is shown in full; `displayLength` limits the list otherwise.
    const most = isSearchResult ? contentList.length : this.displayLength
    const { rows, link } = shownRows(contentList, most, !this.showAll, this.toggle)
    // Of 60 rows 35 are missing at first, then 10. At the next step `drawn` is 75, and the lower
    // bound turns -15 into 0, which takes the empty element out of the page.
    const missing = Math.max(0, rows.length - this.drawn)
    this.away.style.setProperty('--rows', String(missing))
    const heading = this.refSerDescr.replace('_', ' ')
    // Cards are keyed by `docId`, so a card moves along with its document when the order changes.
    // The ids have to be unique within one list.
    return html`<h2 class="list-head sorting"><span>${heading}${isSearchResult ? ` · ${contentList.length}` : ''}</span>${link === nothing ? html`<span class="button"></span>` : link}</h2>
      <div class="list shelf">
        ${repeat(
          rows.slice(0, this.drawn),
          ({ docId }) => docId,
          (content) =>
            html`<content-card .sandbox=${sandbox} .content=${content} .searchValue=${searchValue} @onSelect=${this.onSelect}></content-card>`,
        )}
      </div>
      ${missing ? this.away : nothing}`
  }
}
