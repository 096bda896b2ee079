/*
 * Takes the search words and the choices that narrow or order the list. What is typed stays here
 * and goes out as `onSearch`; the choice of types, series, pins, order and grouping belongs to the
 * sandbox's service. A tap therefore calls the service, and the chips are redrawn from what
 * `choice$` hands back, so the handlers never write `choice` themselves. Each new choice also
 * makes new links, which go to the sandbox for others to show and into the menu of this header
 * when it stands alone.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import more from 'lucide-static/icons/ellipsis-vertical.svg?raw'
import search from 'lucide-static/icons/search.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { plainText } from '../../../kit/texts/plainText.ts'
import type { ContentRecord, ContentReference } from '../../../wire/fieldForce/contents.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { tellUser } from '../../host/messages.ts'
import { openOptions } from '../../host/openOptions.ts'
import './ContentPinComponent.ts'
import type { ContentSandbox } from './ContentSandbox.ts'
import { allSeries, type ContentChoice } from './ContentService.ts'
import { fileTypeOf } from './groupContents.ts'
import { type HeaderLink, headerLinks } from './headerLinks.ts'

/** As many series as a list can be narrowed to at once. */
const mostSeries = 2

/** Looks for documents, and says which ones are shown. */
@customElement('content-header')
export class ContentHeaderComponent extends HostElement {
  @input(undefined, { attribute: false }) sandbox!: ContentSandbox
  /** A dashboard shows the links itself. */
  @input(undefined, { attribute: false }) isAlone = false
  @input(undefined, { attribute: false }) docReferences: readonly ContentRecord[] = []
  @input(undefined, { attribute: false }) references: readonly ContentReference[] = []
  @state() private searchVal = ''
  @state() private choice!: ContentChoice
  private default_obj_links: readonly HeaderLink[] = []
  /** The words behind "#" in descriptions. */
  private tagArray: readonly string[] = []

  protected override willUpdate(changed: PropertyValues<this>): void {
    // The lines below read `this.choice` in this same update, so `choice$` has to hand over a
    // value while it is being subscribed to. Without one the first update would fail on an
    // undefined choice.
    if (changed.has('sandbox'))
      this.follow(this.sandbox.service.choice$, (choice) => {
        this.choice = choice
        this.default_obj_links = headerLinks(choice, this)
        this.sandbox.onLinksCreation.next(this.default_obj_links)
      })
    // Nobody could take away a series that no document has any more.
    const chosen = this.choice.refSer.filter((one) => one === allSeries || this.references.some(({ refSer }) => refSer === one))
    // With A and B chosen and B alone left in `references`, the service is given B; with neither
    // left it is given `allSeries`, so the choice of series doesn't become empty. Filtering can
    // only shorten the list, so equal lengths mean that nothing was dropped, and the service isn't
    // called again on each update.
    if (chosen.length < this.choice.refSer.length) this.sandbox.service.sortByRefSer(chosen.length ? chosen : [allSeries])
    // A tag runs on over letters and digits of whatever script, "_" and "-": "#roof-2, new" yields
    // "#roof-2". The set keeps a tag once, however many descriptions have it.
    if (changed.has('docReferences'))
      this.tagArray = [...new Set(this.docReferences.flatMap(({ descr }) => descr.match(/#[\p{L}\p{N}_-]+/gu) ?? []))].sort()
  }

  /**
   * The field keeps what was typed, blanks included, while the event reports a blank search by
   * fixed words. `ContentHomeComponent` compares with exactly these, so both places have to change
   * together.
   */
  private find(typed: string): void {
    this.searchVal = typed
    this.emit('onSearch', typed.trim() ? typed : 'search canceled')
  }

  /** A tap on a tag looks for it. */
  private setValue(tag: string): void {
    this.find(tag)
  }

  /**
   * An `isDesc` that isn't set counts as descending: the first call passes false, the next one
   * true.
   */
  readonly sort = (): void => this.sandbox.service.change({ isDesc: this.choice.isDesc === false })

  readonly showPinned = (): void => this.sandbox.service.toggleHeaderPinned(!this.choice.isPinnedOnly)

  /**
   * Whatever the grouping is now, other than "docContent", leads back to "docContent".
   */
  readonly changeGroupView = (): void =>
    this.sandbox.service.onGroupByChange.next(this.choice.groupBy === 'docContent' ? 'association' : 'docContent')

  readonly chooseDocTypes = (): void => this.chooseFrom('docTypes', 'Document types', ({ docType }) => docType)

  readonly chooseFileTypes = (): void => this.chooseFrom('fileTypes', 'File types', fileTypeOf)

  /**
   * The values are gathered from `docReferences`, each once and sorted, with empty types left out.
   * What is chosen is marked as it stands when the list opens.
   */
  private chooseFrom(list: 'docTypes' | 'fileTypes', title: string, typeOf: (content: ContentRecord) => string): void {
    const values = [...new Set(this.docReferences.map(typeOf).filter(Boolean))].sort()
    if (!values.length) return void tellUser('There are no documents yet.')
    const options = values.map((value) => ({
      text: wordsOf(value, list),
      isChosen: this.choice[list].includes(value),
      // `toggle` reads the choice at the moment of the tap, not at the opening, so taps that
      // follow one another build on each other.
      run: () => this.toggle(list, value),
    }))
    openOptions({ title, options, button: this.querySelector('.search') ?? this, until: this.sandbox.until })
  }

  /**
   * Builds a new array instead of changing the one in the choice: with "pdf" and "zip" chosen, a
   * tap on "pdf" passes just "zip", and a second tap puts "pdf" back at the end.
   */
  private toggle(list: 'docTypes' | 'fileTypes', value: string): void {
    const chosen = this.choice[list]
    this.sandbox.service.change({ [list]: chosen.includes(value) ? chosen.filter((one) => one !== value) : [...chosen, value] })
  }

  private tapSeries(refSer: string): void {
    const { refSer: chosen } = this.choice
    this.optSelected(refSer, chosen.includes(refSer) ? chosen.filter((one) => one !== refSer) : [...chosen, refSer])
  }

  /** `selectedChipList`: what is chosen now, `refSer` the one that was tapped. */
  private optSelected(refSer: string, selectedChipList: readonly string[]): void {
    // `allSeries` and single series exclude each other. From `allSeries`, a tap on A gives A
    // alone, and one on B gives A and B. A tap on C would make three, so the user is told and the
    // choice stays as it was. Taking away the last series leads back to `allSeries`.
    const chosen = refSer === allSeries ? [] : selectedChipList.filter((one) => one !== allSeries)
    if (chosen.length > mostSeries) void tellUser('Cannot select more than two')
    else this.sandbox.service.sortByRefSer(chosen.length ? chosen : [allSeries])
  }

  private readonly openLinks = ({ currentTarget }: Event): void => {
    const button = currentTarget as Element
    const options = this.default_obj_links.map(({ LinkTitle, drawing, handler }) => ({ text: LinkTitle, drawing, run: handler }))
    openOptions({ title: 'How it is shown', options, button, until: this.sandbox.until })
  }

  protected override render(): TemplateResult {
    const { searchVal, isAlone } = this
    const label = 'Search (Documents)'
    // Standing alone, the header has a menu button; otherwise it has a pin, whose record has an
    // empty id and a `pinned` that mirrors `isPinnedOnly`. Tags take the place of the chips as
    // long as more than blanks is typed.
    return html`<div class="libraryHead">
        <div class="search ${isAlone ? '' : 'onPaper'}" role="search">${icon(search)}
          <input type="text" inputmode="search" enterkeyhint="search" autocomplete="off" placeholder=${label} aria-label=${label}
            .value=${searchVal} @input=${({ target }: Event) => this.find((target as HTMLInputElement).value)} @keyup=${this.keyEvent} />
          ${searchVal ? html`<button type="button" class="button" aria-label="Clear" @click=${() => this.find('')}>${icon(x)}</button>` : nothing}
        </div>
        ${
          isAlone
            ? html`<button type="button" class="button" aria-label="How it is shown" aria-haspopup="dialog" @click=${this.openLinks}>${icon(more)}</button>`
            : html`<content-pin .sandbox=${this.sandbox} .content=${{ docId: '', pinned: this.choice.isPinnedOnly ? 'Y' : 'N' }} pinType="HEADER"></content-pin>`
        }
      </div>
      ${searchVal.trim() ? this.drawTags() : this.drawChips()}`
  }

  private readonly keyEvent = ({ key }: KeyboardEvent): void => {
    if (key === 'Escape') this.find('')
  }

  private drawTags(): unknown {
    const typed = plainText(this.searchVal.trim())
    // Both sides go through `plainText` before they are compared, and a match may lie anywhere in
    // the tag: "oo" offers "#roof". The tag that already fills the field is left out, since a tap
    // on it would change nothing.
    const tags = this.tagArray.filter((tag) => plainText(tag).includes(typed) && tag !== this.searchVal)
    if (!tags.length) return nothing
    const draw = (tag: string): TemplateResult =>
      html`<button type="button" class="chip" @click=${() => this.setValue(tag)}>${tag}</button>`
    return html`<div class="chips inForce" role="group" aria-label="Tags">${tags.map(draw)}</div>`
  }

  /** What narrows the list can be taken away where it stands. */
  private drawChips(): unknown {
    const { choice, references } = this
    const set = (words: string, remove: () => void): TemplateResult =>
      html`<button type="button" class="chip" aria-pressed="true" @click=${remove}>${words} ${icon(x)}</button>`
    // Pins and types have a chip here just while they are in force, and its tap calls the same
    // toggle that set them. Series differ: each one in `references` keeps its chip, pressed or
    // not.
    const narrowed = [
      ...(choice.isPinnedOnly ? [set('Pinned', this.showPinned)] : []),
      ...(['docTypes', 'fileTypes'] as const).flatMap((list) =>
        choice[list].map((value) => set(wordsOf(value, list), () => this.toggle(list, value))),
      ),
    ]
    const series = ({ refSer, refSerDescr }: ContentReference): TemplateResult =>
      choice.refSer.includes(refSer)
        ? set(refSerDescr || refSer, () => this.tapSeries(refSer))
        : html`<button type="button" class="chip qv-option-descr" aria-pressed="false" @click=${() => this.tapSeries(refSer)}>${refSerDescr || refSer}</button>`
    // Without series and without a narrowed list there is no row at all, not even the chip "All".
    if (!references.length && !narrowed.length) return nothing
    const isAll = choice.refSer.includes(allSeries)
    return html`<div class="chips inForce" role="group" aria-label="Shown">
      ${narrowed}${references.length ? html`<button type="button" class="chip" aria-pressed=${isAll} @click=${() => this.tapSeries(allSeries)}>All</button>` : nothing}${references.map(series)}
    </div>`
  }
}

/** "Notice_board" is written with a blank, "pdf" in capitals. */
const wordsOf = (value: string, list: 'docTypes' | 'fileTypes'): string =>
  list === 'fileTypes' ? value.toUpperCase() : value.replace('_', ' ')
