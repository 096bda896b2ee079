import { html, nothing, type PropertyValues, render, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import { SuggestionList } from '../../../../kit/inputs/SuggestionList.ts'
import { showPicture } from '../../../../kit/popups/showPicture.ts'
import { input } from '../../HostElement.ts'
import type { Row } from '../../lookups/readLookupItem.ts'
import { tellFailure } from '../../messages.ts'
import { clearButton } from '../clearButton.ts'
import { QVInputComponent } from '../entry/QVInputComponent.ts'
import './QVChipInputComponent.ts'
import type { ChipData } from './QVChipInputComponent.ts'
import { type DisplayMetadata, filterData, findUnknown, getChipListData, type Suggestion, transformData } from './suggestions.ts'

const isSame = (one: string, other: string): boolean => one.trim().toLowerCase() === other.trim().toLowerCase()

/** What somebody has typed may mean "a1" or "A1": where both exist, he has written which one. */
const findTyped = (entries: readonly Suggestion[], typed: string): Suggestion | undefined =>
  entries.find(({ value }) => value === typed.trim()) ?? entries.find(({ value }) => isSame(value, typed))

/**
 * Offers the entries of a list that fit what is typed. Its user chooses one of them, or collects several as chips. The open list follows
 * its field by itself, also when the phone is turned.
 */
@customElement('qv-autosuggest')
export class QVAutosuggestComponent extends QVInputComponent {
  override qvMinlength = 3
  /** "never" leaves the placeholder in the box; else it is the field's name. */
  @input() qvFloatPlaceholder = 'auto'
  @input(undefined, { type: Boolean }) qvchipEnable = false
  @input(undefined, { type: Boolean }) duplicateAllow = false
  /** Of the drawn input, its name. */
  @input() refId = 'autosuggest-1'
  /** The rows may begin with what else is to be known of them. */
  @input(undefined, { type: Boolean }) isPophelp = false
  /** Before the paths of pictures. */
  @input() HOST_URL = ''
  @input(undefined, { attribute: false }) getSuggestData = true
  @input(undefined, { type: Boolean }) clearAftrSelection = false
  /** The text that the field has now. */
  @input() chipValue = ''
  /** Rows, or the address at which the server says which of the pasted codes it knows. */
  @input() dataSource?: readonly Row[] | string
  @input(undefined, { attribute: false }) displayMetadata?: DisplayMetadata

  chipData: readonly Suggestion[] = []
  /** The value of the chip that the next Backspace takes out. */
  private chipToDelete = ''
  private isPaste = false
  private suggestData: readonly Suggestion[] = []
  #taken: QVAutosuggestComponent['dataSource']
  #list?: SuggestionList<Suggestion>
  /** Of the codes pasted last, those that nothing stands for. */
  #unknown: readonly string[] = []
  /** What stands there was typed, and waits for its entry. */
  #isTyped = false

  /** Chips have designs; the field itself has one. */
  protected override get look(): string {
    return 'field'
  }

  protected get designs(): Record<string, () => TemplateResult> {
    return { [this.uxDesign]: () => this.draw() }
  }

  /** Takes the entry that the text stands for. Where there is none, a field of chips is empty again. */
  add(text: string): void {
    this.chipToDelete = ''
    if (!text.trim()) return
    this.#isTyped = false
    const entry = findTyped(this.suggestData, text)
    if (entry) this.choose(entry)
    else if (this.qvchipEnable) this.write('')
  }

  /** A first Backspace in an empty field marks the last chip, a second one takes it out. */
  removeByKey(text: string): void {
    const last = this.chipData.at(-1)
    if (text || !last) return
    if (this.chipToDelete) this.setChips(this.chipData.slice(0, -1))
    else this.chipToDelete = last.value
    this.requestUpdate()
  }

  /** Pasted codes become chips, as far as the server knows them. The others are named. */
  async validateData(event: ClipboardEvent): Promise<void> {
    const { dataSource, isPophelp, displayMetadata } = this
    if (!this.qvchipEnable || typeof dataSource !== 'string') return
    event.preventDefault()
    this.isPaste = true
    this.requestUpdate()
    const pasted = event.clipboardData?.getData('Text') ?? ''
    const address = `${dataSource}&refid=list&list=${encodeURIComponent(pasted)}`
    const answer = await getChipListData(address, isPophelp, displayMetadata)
    this.isPaste = false
    if (answer.kind === 'failed') void tellFailure(answer)
    else {
      this.addChips(answer.reply)
      this.#unknown = findUnknown(pasted, answer.reply)
    }
    this.write('')
  }

  _clearInput(_: Event): void {
    this.write('')
    this.emit('onChangeValue', '')
    this.emit('onClear')
    this.box.focus()
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback()
    this.#list?.close()
  }

  protected override willUpdate(changed: PropertyValues): void {
    if (changed.has('uxDesign')) {
      this.#list?.close()
      this.#list = undefined
    }
    if (changed.has('chipValue')) this.qvValue = this.chipValue
    if (this.dataSource !== this.#taken) this.takeList()
    super.willUpdate(changed)
  }

  private get box(): HTMLInputElement {
    return this.querySelector<HTMLInputElement>(`#${this.boxId}`)!
  }

  private takeList(): void {
    const { dataSource } = this
    if (dataSource instanceof Object && !this.getSuggestData) return
    this.#taken = dataSource
    if (!(dataSource instanceof Object)) return
    this.suggestData = transformData(dataSource, this.isPophelp, this.displayMetadata)
    this.emit('onLoadData', this.suggestData)
    if (this.hasUpdated && this.box === document.activeElement) this.suggest()
  }

  private choose(entry: Suggestion): void {
    this.#isTyped = false
    if (this.qvchipEnable) this.addChips([entry])
    this.write(this.qvchipEnable || this.clearAftrSelection ? '' : entry.displayChipText)
    if (!this.qvchipEnable) this.emit('onSelectionChange', entry)
  }

  private addChips(entries: readonly Suggestion[]): void {
    const chips = [...this.chipData]
    for (const entry of entries) if (this.duplicateAllow || !chips.some(({ value }) => value === entry.value)) chips.push(entry)
    if (chips.length > this.chipData.length) this.setChips(chips)
  }

  private setChips(chips: readonly Suggestion[]): void {
    this.chipData = chips
    this.chipToDelete = ''
    this.emit('dataChange', chips)
    this.requestUpdate()
  }

  private write(text: string): void {
    this.model.setValue(text)
  }

  private suggest(): void {
    const typed = this.qvValue.trim()
    const entries = typed.length >= Number(this.qvMinlength) ? filterData(this.suggestData, typed) : []
    if (!entries.length) {
      this.#list?.close()
      return
    }
    this.#list ??= new SuggestionList(this.box, {
      label: 'Suggestions',
      until: new AbortController().signal,
      draw: (entry) => this.drawSuggestion(entry),
      choose: (entry) => this.choose(entry),
    })
    this.#list.show(entries)
  }

  private draw(): TemplateResult {
    const isNamed = this.qvLabel || this.qvFloatPlaceholder !== 'never'
    const label = html`<label for=${this.boxId}>${this.qvLabel || (isNamed ? this.qvPlaceholder : '')}</label>`
    const box = this.drawBox(this.qvLabel || !isNamed ? this.qvPlaceholder : '')
    if (!this.qvchipEnable) return html`${box}${label}${this.qvValue && !this.qvReadOnly ? clearButton(this) : null}`
    const chips = this.chipData.map(({ value, displayChipText: display }): ChipData => ({ value, display }))
    const keep = ({ detail }: CustomEvent<ChipData[]>): void => {
      this.setChips(this.chipData.filter((_, place) => detail.includes(chips[place]!)))
      // The keyboard of a phone would cover what the user has just looked at.
      if (matchMedia('(pointer: fine)').matches) this.box.focus()
    }
    return html`<div class="multiInput">
        <qv-chip-input
          .uxDesign=${this.uxDesign}
          .dataList=${chips}
          .qvDisabled=${this.qvDisabled || this.qvReadOnly}
          .isLeaving=${this.chipToDelete !== ''}
          @dataChange=${keep}
        ></qv-chip-input>
        <span class="token-input-input-token">${box}</span>
      </div>${label}${this.#unknown.length ? html`<p role="alert">Not found: ${this.#unknown.join(', ')}</p>` : null}`
  }

  private drawBox(placeholder: string): TemplateResult {
    return html`<input
      id=${this.boxId}
      name=${this.refId}
      type=${this.qvType || 'text'}
      role="combobox"
      aria-expanded="false"
      aria-busy=${this.isPaste}
      aria-label=${this.ariaLabel ?? nothing}
      autocomplete=${this.qvAutocomplete || nothing}
      maxlength=${this.qvMaxlength ?? nothing}
      placeholder=${placeholder || nothing}
      .value=${live(this.qvValue ?? '')}
      ?required=${this.qvRequired}
      ?disabled=${this.qvDisabled}
      ?readonly=${this.qvReadOnly || this.isPaste}
      ?autofocus=${this.qvAutofocus}
      @input=${({ target }: Event) => this.type((target as HTMLInputElement).value)}
      @keydown=${this.onKey}
      @paste=${this.validateData}
      @focus=${this.begin}
      @blur=${this.end}
    >`
  }

  private type(text: string): void {
    this.#isTyped = true
    this.#unknown = []
    this.enter(text)
    this.emit('onChangeValue', text)
    this.suggest()
  }

  private begin(): void {
    this.emit('qvFocus')
    if (!this.qvValue && !this.qvReadOnly) this.suggest()
  }

  /** Whoever knows a code by heart types it whole. */
  private end(): void {
    this.#list?.close()
    this.leave()
    if (this.#isTyped) this.add(this.qvValue)
  }

  private onKey(event: KeyboardEvent): void {
    // Who holds the key down to empty the text does not mean the chips before it.
    if (event.key === 'Backspace' && !event.repeat && this.qvchipEnable) this.removeByKey(this.qvValue)
    // Enter takes the suggestion that the arrows have led to.
    if (event.key !== 'Enter' || !this.#isTyped || this.box.hasAttribute('aria-activedescendant')) return
    event.preventDefault()
    this.add(this.qvValue)
  }

  /** What the row begins with is its name. */
  private drawSuggestion(entry: Suggestion): Node {
    const { displaySuggestText: text, displayChipText: name, image } = entry
    const mark = Object.assign(document.createElement('span'), { className: 'mark' })
    const initial = Object.assign(document.createElement('span'), { className: 'iconChipCapsule', textContent: [...text.trim()][0] ?? '' })
    const address = image && image !== 'ERROR' ? this.HOST_URL + image : ''
    showPicture(mark, initial, address, 'imageChipCapsule', () => {
      entry.image = 'ERROR'
    })
    const isNamed = name !== '' && text.startsWith(name)
    const words = isNamed ? html`<strong>${name}</strong><small>${text.slice(name.length)}</small>` : html`<strong>${text}</strong>`
    const option = document.createDocumentFragment()
    render(html`<span class="suggestOption">${mark}<span class="capsuleTextChip">${words}</span></span>`, option)
    return option
  }
}
