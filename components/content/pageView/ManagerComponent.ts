/*
 * Lets a user tick the pages of a document that belong to the opened record, and star the
 * important ones. When an association is set, load fetches the pages and the stored choice, makes
 * a leaf element for each page, and only then switches the state to 'pages'. Ticks and stars live
 * in two sets that lit doesn't watch, so edits go through changed to be drawn. Done writes both
 * sets back as sequences; going back drops them. Either way the left controller is aborted, which
 * ends the drawing.
 */
import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import check from 'lucide-static/icons/check.svg?raw'
import star from 'lucide-static/icons/star.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { errorText } from '../../../kit/log.ts'
import { leaveEntry } from '../../../kit/openEntries.ts'
import { whenNear } from '../../../kit/rows/whenNear.ts'
import { drawFailure, spinner } from '../../host/drawWaiting.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { fillLayout } from '../../host/lookups/fillLayout.ts'
import { mayDrop } from '../../host/messages.ts'
import type { Association } from '../association/Association.ts'
import { AssociationHeaderComponent } from '../association/AssociationHeaderComponent.ts'
import { NearestFirst } from './NearestFirst.ts'
import type { DocumentPage, PageSource } from './PageSource.ts'
import { readSequence, writeSequence } from './pageInfo.ts'

type State = { kind: 'loading' } | { kind: 'failed'; message: string } | { kind: 'pages'; source: PageSource }

/** Which pages of the document belong to a record, and which of them are important. */
@customElement('page-manager')
export class ManagerComponent extends HostElement {
  @input(undefined, { attribute: false }) association!: Association
  @input(undefined, { attribute: false }) closePanel!: () => void
  @state() private state: State = { kind: 'loading' }
  private selected = new Set<string>()
  private important = new Set<string>()
  private readonly left = new AbortController()
  /**
   * By page identity. The tiles take up the same element at each render, so a drawn page isn't
   * lost when a box is ticked.
   */
  private readonly leaves = new Map<string, HTMLElement>()

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('association')) return
    // The panel's work ends with the association's signal too. The listener hangs on left's own
    // signal, so it is gone once the panel has been left.
    this.association.until.addEventListener('abort', () => this.left.abort(), { signal: this.left.signal })
    void this.load()
  }

  private readonly load = async (): Promise<void> => {
    this.state = { kind: 'loading' }
    try {
      const { association } = this
      const source = await association.pages()
      const { selectedPages = '', importantPages = '' } = association.opened?.pageInfo ?? {}
      this.selected = new Set(readSequence(association.content, selectedPages))
      this.important = new Set(readSequence(association.content, importantPages))
      // The leaves have to be there before the state changes, for drawTile takes them from the
      // map.
      this.prepareLeaves(source)
      this.state = { kind: 'pages', source }
    } catch (error) {
      this.state = { kind: 'failed', message: errorText(error) }
    }
  }

  /** Pages are drawn when they come near: some documents have hundreds. */
  private prepareLeaves(source: PageSource): void {
    const { signal } = this.left
    const drawing = new NearestFirst(signal)
    for (const page of source.pages) {
      const leaf = Object.assign(document.createElement('span'), { className: 'leaf' })
      this.leaves.set(page.identity, leaf)
      const near = endingWith(signal)
      const show = async (): Promise<void> => {
        try {
          // The width is read only when the page's turn comes, for a leaf has none until it is
          // rendered.
          leaf.replaceChildren(await source.draw(page, leaf.clientWidth))
        } catch (error) {
          // NearestFirst doesn't handle a rejection, so it ends here and the other pages go on.
          console.error(`${page.title}: ${errorText(error)}`)
          leaf.textContent = 'This page can’t be shown.'
        }
      }
      whenNear(
        leaf,
        () => {
          // Ends the watch, so a leaf is queued once and keeps its page however far it is scrolled
          // away.
          near.abort()
          drawing.add(leaf, show)
        },
        near.signal,
      )
    }
  }

  private leave(): void {
    this.left.abort()
  }

  /** Leaves the choice as it was, once its user has consented. */
  readonly close = (): Promise<void> => {
    const { association } = this
    return leaveEntry({ hasEntry: association.isChoosing }, mayDrop, () => {
      this.leave()
      association.show('assocTransactions')
    })
  }

  readonly onDone = (): void => {
    this.leave()
    const write = (pages: ReadonlySet<string>): string => writeSequence(this.association.content, pages)
    this.association.changePages({ selectedPages: write(this.selected), importantPages: write(this.important) })
  }

  private changed(): void {
    this.association.isChoosing = true
    this.requestUpdate()
  }

  /** Only a page that belongs to the record can be important for it. */
  private toggle(identity: string): void {
    // delete tells whether the page was chosen. A starred page 3 loses tick and star at once;
    // ticked again, it comes back without the star.
    if (this.selected.delete(identity)) this.important.delete(identity)
    else this.selected.add(identity)
    this.changed()
  }

  private onSelectAllChange({ target }: Event, { pages }: PageSource): void {
    const { checked } = target as HTMLInputElement
    this.selected = new Set(checked ? pages.map(({ identity }) => identity) : [])
    // Ticking all leaves the stars as they are; with no page chosen none may stay.
    if (!checked) this.important.clear()
    this.changed()
  }

  private onImportantClicked(identity: string): void {
    // A star on an unchosen page 7 also ticks it; taking the star away leaves it ticked.
    if (!this.important.delete(identity)) {
      this.important.add(identity)
      this.selected.add(identity)
    }
    this.changed()
  }

  protected override render(): TemplateResult {
    const { association, state: now, closePanel } = this
    const { opened, content } = association
    // onDone is handed over only once the pages are there: before the first load the sets are
    // empty, and writing them would wipe the stored choice.
    return AssociationHeaderComponent({
      title: 'Pages',
      about: `${content.docName.trim()}, for`,
      closePanel,
      back: this.close,
      subtitle: opened ? fillLayout(opened.detail.template, opened.detail) : '',
      confirm: now.kind === 'pages' ? this.onDone : undefined,
      content:
        now.kind === 'loading'
          ? spinner
          : now.kind === 'failed'
            ? drawFailure(now.message, () => void this.load())
            : this.drawPages(now.source),
    })
  }

  private drawPages(source: PageSource): TemplateResult {
    const totalPages = source.pages.length
    const { size } = this.selected
    return html`<div class="list-head sorting"><span role="status">${size} of ${totalPages} chosen</span>
        <label class="switch"> Select All <input type="checkbox" .checked=${size === totalPages} @change=${(event: Event) => this.onSelectAllChange(event, source)} /><span class="slider round"></span></label>
      </div>
      <div class="pageTiles">${source.pages.map((page, index) => this.drawTile(page, index + 1))}</div>`
  }

  private drawTile({ identity, title }: DocumentPage, number: number): TemplateResult {
    const isImportant = this.important.has(identity)
    // The number is the place in the list, from 1, while the identity may be a name. The box is
    // set as a property, because a click on the star can tick it as well.
    return html`<div class="pageTile">
      <label>
        <input type="checkbox" aria-label=${title} .checked=${this.selected.has(identity)} @change=${() => this.toggle(identity)} />
        <span class="check">${icon(check)}</span>${this.leaves.get(identity)}<b>${number}</b>
      </label>
      <button type="button" class="button" aria-pressed=${isImportant} @click=${() => this.onImportantClicked(identity)}> Important ${icon(star)}</button>
    </div>`
  }
}
