import { html, nothing, type PropertyValues, render, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import search from 'lucide-static/icons/search.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { BehaviorSubject, EMPTY, type Observable, switchAll } from 'rxjs'
import { icon } from '../../../kit/icon.ts'
import { errorText } from '../../../kit/log.ts'
import { markWords } from '../../../kit/texts/markWords.ts'
import { readWords } from '../../../kit/texts/plainText.ts'
import '../controls/choices/QVCheckboxComponent.ts'
import { drawFailure } from '../drawWaiting.ts'
import { HostElement, input } from '../HostElement.ts'
import { ChosenRows, codeOf, type Given } from './ChosenRows.ts'
import { PophelpFilterPipe } from './PophelpFilterPipe.ts'
import './PophelpLayoutDisplayComponent.ts'
import { PophelpRows } from './PophelpRows.ts'
import { type PophelpReply, PophelpService } from './PophelpService.ts'
import './QVTreeviewComponent.ts'
import { type Choice, filterRows, type Layout, readChoices, readLayout, readTree } from './readChoices.ts'
import type { Row, Wanted } from './readLookupItem.ts'

type State = { kind: 'loading' } | { kind: 'rows' } | { kind: 'failed'; title: string; reason: string }

/** On a touch screen a search box with the focus brings the keyboard, which covers the rows before anybody has seen them. */
const isTouched = (): boolean => matchMedia('(pointer: coarse)').matches

/** The values of a lookup, for one of them to be chosen, or several. `openPophelp` shows it over the page. */
@customElement('host-pophelp')
export class HostPophelpComponent extends HostElement {
  /** A data model, or a path of the server with its query. */
  @input() dataSource = ''
  /** What is looked up. */
  @input() filterName = ''
  /** "1" takes several values, anything else one. */
  @input() multi_opt?: string
  /** What is chosen so far. */
  @input() filterValue?: Given
  @input(undefined, { attribute: false }) selPophelpDetails?: readonly Row[]
  @input() layout: Layout
  @input(undefined, { attribute: false }) wanted?: Wanted
  /** The values of the form that asks, by which the list is filtered. */
  @input(undefined, { attribute: false }) filterExprInput: Row = {}
  /** "veklayout" gives the list the assistant's style name. */
  @input() layoutTemplName = 'simple'

  private searchValue = ''
  private pophelpData: readonly Choice[] = []
  /** What the search has left. */
  #shown: readonly Choice[] = []
  #tree: ReturnType<typeof readTree> = []
  #state: State = { kind: 'loading' }
  #chosen = new ChosenRows(false)
  /** What was chosen when the list was opened stands at its top: among thousands nobody would find it to take it out. */
  #first?: ReadonlySet<string>
  #keys = new AbortController()
  readonly #sources = new BehaviorSubject<Observable<PophelpReply>>(EMPTY)
  readonly #rows = new PophelpRows<Choice>({
    draw: (choice) => this.#drawWords(choice),
    isChosen: (choice) => this.#chosen.has(choice),
    tap: (choice) => this.#tap(choice),
  })

  constructor() {
    super()
    this.follow(this.#sources.pipe(switchAll()), (reply) => this.#take(reply))
  }

  /** After a tap beside a row the popup itself has the focus, so it is there that keys are heard. */
  override connectedCallback(): void {
    super.connectedCallback()
    // The login screen may have taken it out of the page: now its user is back.
    if (this.#state.kind === 'failed') this.#load(true)
    this.#keys = new AbortController()
    const panel = this.closest<HTMLElement>('[role="dialog"]') ?? this
    panel.addEventListener('keydown', (event) => this.onkeydownHandler(event), { signal: this.#keys.signal })
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback()
    this.#keys.abort()
  }

  /** Hands over what is chosen, in the order of the list. */
  submitSelection(): void {
    const chosen = this.#chosen.of(this.pophelpData)
    const [values, rows] = [chosen.map(({ id }) => id), chosen.map(({ row }) => row)]
    this.emit('onSelect', values)
    this.emit('onSelectPophelpDetails', rows)
    this.emit('onClose')
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('dataSource')) return
    const { filterValue, selPophelpDetails = [], layout, wanted } = this
    const isSeveral = this.#isMultiple || readLayout(layout).isTree
    const rows = readChoices(selPophelpDetails ?? [], layout, wanted).map(({ id }) => id)
    this.#chosen = new ChosenRows(isSeveral, filterValue ?? [], rows)
    this.#first = undefined
    this.#load()
  }

  protected override firstUpdated(): void {
    this.querySelector<HTMLElement>('[autofocus]')?.focus({ preventScroll: true })
  }

  #load(isRefresh = false): void {
    this.#sources.next(PophelpService.getRows(this.dataSource, isRefresh))
  }

  #take(reply: PophelpReply): void {
    this.#state = reply.kind === 'failed' ? { ...reply, title: 'The list could not be loaded' } : { kind: reply.kind }
    if (reply.kind === 'rows') {
      let rows: readonly Row[] = []
      try {
        rows = filterRows(reply.rows, reply.filter, this.filterExprInput)
      } catch (error) {
        console.error(`Filter of ${this.dataSource}: ${errorText(error)}`)
        this.#state = { kind: 'failed', title: 'The list can’t be shown', reason: `Its filter can’t be read: ${reply.filter}` }
      }
      const choices = readChoices(rows, this.layout, this.wanted)
      if (this.#state.kind === 'rows') this.#chosen.keepTo(choices)
      this.#first ??= this.#chosen.codes
      const isFirst = ({ id }: Choice): number => Number(this.#first!.has(codeOf(id)))
      this.pophelpData = choices.sort((one, other) => isFirst(other) - isFirst(one))
      this.#tree = readLayout(this.layout).isTree ? readTree(rows) : []
      if (!rows.length) this.emit('onResultEmpty')
      this.#search(this.searchValue)
    }
    this.requestUpdate()
  }

  get #isMultiple(): boolean {
    return this.multi_opt === '1'
  }

  #search(typed: string): void {
    this.searchValue = typed
    this.#shown = PophelpFilterPipe.transform(this.pophelpData, typed.trim())
    this.#rows.show(this.#shown, this.#isMultiple)
    this.requestUpdate()
  }

  #markChosen(): void {
    this.#rows.mark()
    this.requestUpdate()
  }

  /** Where one value is taken, a tap marks it and a second one takes it. Of several, a second tap takes the mark off again. */
  #tap(choice: Choice): void {
    if (!this.#isMultiple && this.#chosen.has(choice)) this.submitOnDoubleClick()
    else {
      this.#chosen.choose(choice)
      this.#markChosen()
    }
  }

  private submitOnDoubleClick(): void {
    this.emit('onDblClick')
    this.submitSelection()
  }

  /** What the search shows; what is chosen beside that stays. */
  private selectAll(isChosen: boolean): void {
    this.#chosen.chooseAll(this.#shown, isChosen)
    this.#markChosen()
  }

  private onkeydownHandler(event: KeyboardEvent): void {
    const box = this.querySelector<HTMLInputElement>('.search input')
    if (event.key === 'Escape') this.emit('onClose')
    if (!box || event.isComposing) return
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key]
    const { led } = this.#rows
    const isTyping = event.target === box
    if (event.key === 'F2') box.focus()
    else if (step) {
      box.focus()
      box.setAttribute('aria-activedescendant', this.#rows.lead(step) ?? '')
    } else if (event.key === ' ' && isTyping && led && this.#isMultiple) this.#tap(led)
    else if (event.key === 'Enter' && isTyping) this.#enter(box, led)
    else return
    event.preventDefault()
  }

  /** The key that ends typing on a phone closes the keyboard, and takes nothing that the user has not pointed at. */
  #enter(box: HTMLInputElement, led?: Choice): void {
    if (!led) {
      if (isTouched()) box.blur()
      return
    }
    if (!this.#isMultiple) this.#chosen.choose(led)
    this.submitSelection()
  }

  protected override render(): TemplateResult {
    const { isTree } = readLayout(this.layout)
    const isLoaded = this.#state.kind === 'rows' && this.pophelpData.length > 0
    return html`<div class="sheet-head">
        <h2>${this.filterName}</h2>
        <button type="button" class="button" aria-label="Close" ?autofocus=${isTree || isTouched()} @click=${() => this.emit('onClose')}>${icon(x)}</button>
        ${isTree ? null : this.#drawSearch()}
      </div>
      ${isLoaded ? this.#drawRows(isTree) : this.#drawNote()}
      ${isLoaded ? html`<div class="sheet-foot"><button type="button" class="button primary" @click=${() => this.submitSelection()}>Done</button></div>` : null}`
  }

  #drawSearch(): TemplateResult {
    const { length } = this.pophelpData
    const hasRows = this.#state.kind === 'rows' && this.#shown.length > 0
    return html`<div class="search" role="search">${icon(search)}
      <input
        role="combobox"
        aria-expanded=${hasRows}
        aria-controls=${hasRows ? this.#rows.id : nothing}
        aria-label="Search"
        placeholder="Search"
        inputmode="search"
        enterkeyhint="search"
        autocomplete="off"
        ?autofocus=${!isTouched()}
        @input=${({ target }: Event) => this.#search((target as HTMLInputElement).value)}
      >
      <span class="found" role="status">${this.searchValue.trim() ? `${this.#shown.length} of ${length.toLocaleString('en')}` : ''}</span>
    </div>`
  }

  #drawRows(isTree: boolean): unknown {
    const container = this.layoutTemplName === 'veklayout' ? 'vek-pophelp-list-container' : 'pophelp-list-container'
    if (isTree)
      return html`<div class="rows ${container}">
        <qv-treeview
          aria-label=${this.filterName}
          .items=${this.#tree}
          .layout=${readLayout(this.layout)}
          .selectedValues=${[...this.#chosen.codes]}
          itemTemplate="right-expand"
          @onSelect=${({ detail }: CustomEvent<string[]>) => this.#chosen.set(detail)}
        ></qv-treeview>
      </div>`
    this.#rows.element.className = `rows ${container}`
    const isEmpty = !this.#shown.length
    return html`${this.#isMultiple && !isEmpty ? this.#drawSelectAll() : null}${isEmpty ? this.#drawNote() : this.#rows.element}`
  }

  #drawSelectAll(): TemplateResult {
    const shown = this.#shown.filter((choice) => this.#chosen.has(choice)).length
    const { size } = this.#chosen.codes
    const isAllChecked = shown === this.#shown.length
    const isIndeterminate = shown > 0 && !isAllChecked
    const change = ({ detail }: CustomEvent<{ checked: boolean }>): void => this.selectAll(detail.checked)
    return html`<div class="row short">
      <qv-checkbox
        class="pophelp-opt sel-all-opt"
        .qvChecked=${isAllChecked}
        .qvIndeterminate=${isIndeterminate}
        @qvChange=${change}
      >Select All</qv-checkbox>
      <small>${size ? `${size} chosen` : ''}</small>
    </div>`
  }

  #drawNote(): TemplateResult {
    const state = this.#state
    if (state.kind === 'loading')
      return html`<div class="host-pophelp-loader-container empty" role="status" aria-label="The values are on their way"><span class="loadIcon"></span></div>`
    if (state.kind === 'rows')
      return html`<div class="empty" role="alert"><strong>${this.searchValue ? `Nothing found for "${this.searchValue}"` : 'There is nothing to choose from'}</strong></div>`
    return drawFailure(state.title, () => this.#load(true), { more: `${state.reason} What is chosen stays chosen.` })
  }

  #drawWords({ id, label, row }: Choice): Node {
    const { template } = readLayout(this.layout)
    const words = document.createElement('span')
    const { searchValue } = this
    if (template) {
      render(
        html`<pophelp-layout-display .detailJson=${row} .templateLayout=${template} .searchValue=${searchValue}></pophelp-layout-display>`,
        words,
      )
      return words
    }
    render(html`<strong>${label}</strong>${id === label ? null : html`<small>${id}</small>`}`, words)
    markWords(words, readWords(searchValue))
    return words
  }
}
