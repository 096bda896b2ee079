/*
 * Fetches the brands for a presentation record, builds one BrandChoice from them and lets the user
 * tick, filter, sort and preview. The rows, the filter menu, the panel of documents and the order
 * window share that one object and change it in place, so the handlers here ask for a redraw
 * themselves. The record that came in isn't touched: Done emits a copy whose presDetail is written
 * from the choice, while Abort emits the old record or such a copy, depending on whether the
 * choice differs from how it began.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { repeat } from 'lit/directives/repeat.js'
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import listOrdered from 'lucide-static/icons/list-ordered.svg?raw'
import play from 'lucide-static/icons/play.svg?raw'
import presentation from 'lucide-static/icons/presentation.svg?raw'
import star from 'lucide-static/icons/star.svg?raw'
import { endingWith } from '../../../kit/endingWith.ts'
import { icon } from '../../../kit/icon.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { initialsOf } from '../../../kit/popups/showPicture.ts'
import { queryText } from '../../../kit/requests/queryText.ts'
import type { PresentationFlow, PresentationRecord } from '../../../wire/fieldForce/presentations.ts'
import { drawFailure, skeletons } from '../../host/drawWaiting.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { tellUser } from '../../host/messages.ts'
import { openOptions } from '../../host/openOptions.ts'
import { openOver } from '../../host/openOver.ts'
import { getHostURL } from '../../host/serverAddress.ts'
import { counted } from '../counted.ts'
import { drawScreen } from '../drawScreen.ts'
import { BrandChoice, type BrandFilter, type ChosenBrand, countChosen, isImportant } from './BrandChoice.ts'
import { BrandContents } from './BrandContents.ts'
import { moved } from './DragList.ts'
import { draggable } from './draggable.ts'
import { drawOrdered, drawPicture, drawTick } from './drawContents.ts'
import { PresentationOrder } from './PresentationOrder.ts'
import { PresManagerService } from './PresManagerService.ts'
import { INDEX, previewPres } from './previewPres.ts'

/**
 * Keyed by BrandFilter, so a filter added to that type without a text here fails to compile. The
 * order here is the order in the menu.
 */
const filters: Record<BrandFilter, string> = { sel1: 'Show All', sel2: 'Show Selected', sel3: 'Show All with contents' }

/** What a presentation shows: brands and their documents. */
@customElement('brand-list')
export class BrandListComponent extends HostElement {
  @input(undefined, { attribute: false }) presentationDetail!: PresentationRecord
  @input(undefined, { attribute: false }) until = new AbortController().signal
  @state() private choice?: BrandChoice
  @state() private problem = ''
  /** What was chosen when they came. */
  private begun = ''

  /**
   * Loading sets problem and choice, which cause updates of their own; asking for
   * presentationDetail keeps those from loading again.
   */
  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('presentationDetail')) void this.load()
  }

  private readonly load = async (): Promise<void> => {
    this.problem = ''
    const { presentationDetail: record } = this
    const answer = await PresManagerService.getPresBrands(record, this.until)
    // The record may have been replaced during the wait. An answer for the former one is dropped,
    // or its brands would be shown and saved under the new one.
    if (record !== this.presentationDetail) return
    if (answer.kind === 'failed') this.problem = answer.message
    else if (answer.reply.length) {
      this.choice = new BrandChoice(answer.reply, record.presDetail)
      // Taken from the finished choice and not from presDetail, because BrandChoice adds the
      // important brands, fills in pages and leaves out what isn't offered any more. Compared with
      // the saved text, an untouched choice could look changed.
      this.begun = JSON.stringify(this.choice.getSelectedJson())
    } else this.problem = 'There are no brands for this audience yet.'
  }

  private selectBrand(brand: ChosenBrand): void {
    if (this.choice!.selectBrand(brand)) this.requestUpdate()
    else void tellUser('Brand is important, cannot be deselected.')
  }

  private openBrand(brand: ChosenBrand): void {
    // The panel gets the same brand and choice objects, not copies, so its ticks are already in
    // the choice when onChange arrives and a redraw is enough to bring the row's count up to date.
    const contents = Object.assign(new BrandContents(), { brand, choice: this.choice })
    contents.addEventListener('onChange', () => this.requestUpdate())
    openOver('edge', { title: brand.description, content: contents, until: this.until })
  }

  private readonly openFilters = ({ currentTarget: button }: Event): void => {
    const choice = this.choice!
    const options = Object.entries(filters).map(([filter, text]) => ({
      text,
      isChosen: filter === choice.selectedFilter,
      run: () => {
        // This builds the listed brands anew from allBrandList, so an order made by dragging
        // brands is given up. As getSelectedJson reads the listed brands, the filter also bears on
        // what is previewed and emitted.
        choice.onFilterChange(filter as BrandFilter)
        this.requestUpdate()
      },
    }))
    openOptions({ title: 'Brands to show', options, button: button as Element, until: this.until })
  }

  private readonly editPresentation = async (): Promise<void> => {
    const choice = this.choice!
    // Chosen brands count here even without a chosen document, since it is the brands that are put
    // in order.
    if (!choice.getSelectedJson().length) return tellUser('No content selected')
    const order = Object.assign(new PresentationOrder(), { choice })
    // The button names close before it is declared. That works because the arrow function reads it
    // at the click, when openOver has long returned.
    const done = html`<button type="button" class="button primary" @click=${() => close()}>Done</button>`
    const close = openOver('window', { title: 'Order', content: order, foot: done, closed: () => this.requestUpdate(), until: this.until })
  }

  /** Nobody can start it twice: while the documents come, the whole window waits. */
  private readonly preview = async (): Promise<void> => {
    if (!getHostURL()) return tellUser('No Preview Available for Browser')
    const brands = this.choice!.getSelectedJson()
    // A chosen brand may have no chosen document and then comes with empty DOCS, so counting the
    // brands wouldn't tell whether there is something to show.
    if (!brands.some(({ DOCS }) => DOCS.length)) return tellUser('No content selected')
    await busy('Loading...', (until) => previewPres(brands, until), endingWith(this.until))
  }

  /** The presentation with what is chosen now. */
  private get chosen(): PresentationRecord {
    // Until the brands have come there is nothing to write, and an empty flow would wipe out the
    // saved one.
    if (!this.choice) return this.presentationDetail
    const flow: PresentationFlow = { PRES_FLOW: { BRANDS: this.choice.getSelectedJson() }, INDEX }
    return { ...this.presentationDetail, presDetail: JSON.stringify(flow) }
  }

  /** The same, but as it came where its user has changed nothing. */
  get current(): PresentationRecord {
    // Before the brands have come, the left side is the text of an empty string, two quotation
    // marks, and begun has no characters at all. They differ, so chosen is asked, which without a
    // choice returns the record as it came. Later the texts are equal as long as brands,
    // documents, pages and order are as at the start, and the same object goes back. A mere change
    // of order changes the ORDER numbers and so counts as a change.
    return JSON.stringify(this.choice?.getSelectedJson() ?? '') === this.begun ? this.presentationDetail : this.chosen
  }

  private readonly setSelection = (): void => this.emit('onDone', this.chosen)
  /** Whoever only goes back to the form finds his choice again. */
  readonly abort = (): void => this.emit('onAbort', this.current)

  protected override render(): TemplateResult {
    const { choice } = this
    const order = html`<button type="button" class="button" aria-label="Order" @click=${this.editPresentation}>${icon(listOrdered)}</button>`
    const foot = html`<button type="button" class="button upright" @click=${this.abort}>${icon(arrowLeft)}<span>Abort</span></button>
      ${choice ? html`<button type="button" class="button primary" @click=${this.setSelection}>Done</button>` : html`<span></span>`}
      ${choice ? html`<button type="button" class="button upright" @click=${this.preview}>${icon(play)}<span>Preview</span></button>` : html`<span></span>`}`
    const below = html`<div class="totals"><span>Presentation <strong>${this.presentationDetail.presDescr}</strong></span></div>`
    // A choice is drawn before a problem is looked at; with neither, the answer is still awaited
    // and placeholders are shown. A failure offers load again, which clears the problem first.
    return drawScreen(
      { title: 'Brands', action: choice ? order : undefined, below, foot },
      choice ? this.drawBrands(choice) : this.problem ? drawFailure(this.problem, this.load, { drawing: presentation }) : skeletons,
    )
  }

  private drawBrands(choice: BrandChoice): TemplateResult {
    // selectAll turns its own flag and applies it to the brands listed now, passing over the
    // important ones. Brands hidden by the filter keep their ticks.
    const tickAll = (): void => {
      choice.selectAll()
      this.requestUpdate()
    }
    const order = (from: number, to: number): void => {
      // allBrandList stays as it is; just the listed order is replaced. The choice is still the
      // same object to Lit, hence the explicit redraw.
      choice.brands = moved(choice.brands, from, to)
      this.requestUpdate()
    }
    const none = html`<p class="empty">No brand is chosen.</p>`
    // Rows are keyed by brand code, so after a move Lit carries the existing row to its new place
    // instead of rewriting the rows in between, and the handle that was used can keep or regain
    // the focus.
    return html`<div class="list-head sorting">
        <button type="button" class="button" @click=${this.openFilters}>${filters[choice.selectedFilter]} ${icon(chevronDown)}</button>
        ${drawTick({ name: 'Select All', isTicked: choice.isAllSelected, tick: tickAll }, 'Select All')}
      </div>
      <div class="list" id="pres-list-container-mob" ${draggable(order)}>
        ${repeat(
          choice.brands,
          ({ brand_code }) => brand_code,
          (brand) => this.drawBrand(brand),
        )}
      </div>
      ${choice.brands.length ? nothing : none}`
  }

  private drawBrand(brand: ChosenBrand): TemplateResult {
    const { description, brand_code, selected } = brand
    const picture = { fldValue: brand_code.trim(), ALT_FLD_VALUE: description, objName: 'product', docAttachType: 'Icon' }
    return drawOrdered(
      { name: description, isTicked: selected, tick: () => this.selectBrand(brand) },
      html`<button type="button" class="row" @click=${() => this.openBrand(brand)}>
        ${drawPicture(`/vetra/CustomMenuImageServlet?${queryText(picture)}`, initialsOf(description))}
        <span><strong>${description}</strong><small>${isImportant(brand) ? importance : nothing}${describe(brand)}</small></span>
        ${icon(chevronRight)}
      </button>`,
    )
  }
}

/**
 * Read while a row is drawn, by which time the module has run to its end, so it may stand below
 * the class that uses it.
 */
const importance = html`<span class="star" role="img" aria-label="Always shown">${icon(star)}</span> `

/** Documents of a brand that isn't chosen aren't shown. */
function describe(brand: ChosenBrand): unknown {
  // With 3 documents, 2 of them chosen, a chosen brand reads "2 of" the three, and with none
  // chosen "None of" them. A brand that isn't chosen gives just the number while none of its
  // documents is ticked.
  const [chosen, all] = [countChosen(brand), brand.brandContents.length]
  if (!all) return 'No documents'
  if (!chosen) return brand.selected ? `None of ${counted(all, 'document')}` : counted(all, 'document')
  const words = chosen === all ? `All ${counted(all, 'document')}` : `${chosen} of ${counted(all, 'document')}`
  // A document can be ticked on its own without its brand, as selectBrandContent leaves the brand
  // alone. getSelectedJson drops such a brand together with its documents, so the row warns of it.
  return brand.selected ? words : html`${words}, <em class="warn">brand not chosen</em>`
}
