/*
 * Draws the form for a presentation's description, note, dates and audience, and writes each edit
 * straight into the presentation object it holds, which Next then emits. The members of the
 * audience are stored as codes in one text, presAudCodes; the chips are worked out from that text
 * and from a map of names filled by lookups. Whatever changes the codes or the names must
 * therefore call showMembers afterwards, or the chips stay as they were.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw'
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { readList } from '../../../kit/texts/lists.ts'
import type { PresentationRecord } from '../../../wire/fieldForce/presentations.ts'
import type { ChipData } from '../../host/controls/suggestions/QVChipInputComponent.ts'
import { HostElement, input } from '../../host/HostElement.ts'
import { openPophelp } from '../../host/lookups/openPophelp.ts'
import { PophelpService } from '../../host/lookups/PophelpService.ts'
import { type Row, readLookupItem } from '../../host/lookups/readLookupItem.ts'
import { tellUser } from '../../host/messages.ts'
import { drawScreen } from '../drawScreen.ts'
import { audiences } from './purposes.ts'
import '../../host/controls/choices/QVSelectComponent.ts'
import '../../host/controls/dates/QVDatePickerComponent.ts'
import '../../host/controls/suggestions/QVChipInputComponent.ts'

/**
 * Spreading splits the text by code points, so a first character made of two UTF-16 units isn't
 * cut in half. Blank text gives an empty string.
 */
const initialOf = (text: string): string => ([...text.trim()][0] ?? '').toUpperCase()

/** What a presentation is called, and for whom it is. */
@customElement('presentation-form')
export class PresentationFormComponent extends HostElement {
  /** A copy: whoever gives up leaves the presentation as it was. */
  @input(undefined, { attribute: false }) presentation!: PresentationRecord
  @input(undefined, { attribute: false }) until = new AbortController().signal
  /** The chosen members of the audience, with their names as far as these are known. */
  @state() private chipData: readonly ChipData[] = []
  /**
   * Code to label, for the present audience. Changing the map doesn't cause a redraw; setting
   * chipData from it does.
   */
  private readonly names = new Map<string, string>()

  protected override willUpdate(changed: PropertyValues<this>): void {
    // Edits change the object in place and so don't appear here; only another presentation object
    // does, and it needs its chips built anew.
    if (!changed.has('presentation')) return
    // The codes are shown at once and stand in until the names arrive. Without chips, or for an
    // audience without a data model, nothing is looked up.
    this.showMembers()
    const { selectedDataModel } = this.audience
    if (selectedDataModel && this.chipData.length) this.findNames(selectedDataModel)
  }

  private get audience() {
    // A code that is empty or not in the table falls back to entry 1, the same one that the select
    // shows for an empty code.
    return audiences[this.presentation.presAudience] ?? audiences[1]!
  }

  private showMembers(): void {
    // A code whose name isn't known stands for itself: with a label for 12 but none for 15, the
    // chips read that label and 15.
    this.chipData = readList(this.presentation.presAudCodes).map((value) => ({ value, display: this.names.get(value) ?? value }))
  }

  /** A presentation names its audience by their codes only. */
  private findNames(model: string): void {
    // Kept from before the request, so that the answer can be compared with the audience chosen by
    // then.
    const { audience } = this
    this.follow(PophelpService.getRows(model), (reply) => {
      // Those of another audience may have the same codes.
      if (reply.kind !== 'rows' || audience !== this.audience) return
      this.noteNames(reply.rows)
      this.showMembers()
    })
  }

  private noteNames(rows: readonly Row[]): void {
    for (const row of rows) {
      const { id, label } = readLookupItem(row, this.audience.wanted)
      this.names.set(id, label)
    }
  }

  private change(values: Partial<PresentationRecord>): void {
    // Only the given fields are replaced. The object stays the same one, so Lit has to be asked
    // for the redraw.
    Object.assign(this.presentation, values)
    this.requestUpdate()
  }

  private setSelectedAud(code: string): void {
    // Codes mean something only within their audience, so both the names and the chosen codes of
    // the former one go. showMembers comes last because it reads what change has written.
    this.names.clear()
    this.change({ presAudience: code, presPurpose: code, presAudCodes: '' })
    this.showMembers()
  }

  private changeChipValue(chips: readonly ChipData[]): void {
    // Only the codes are kept, so chips 7 and 9 are stored as "7,9". The labels come back from the
    // map of names.
    this.change({ presAudCodes: chips.map(({ value }) => value).join() })
    this.showMembers()
  }

  private readonly openMembers = (): void => {
    const { selectedDataModel: dataSource, members: filterName, wanted } = this.audience
    const choose = (values: readonly string[], rows: readonly Row[]): void => {
      // Names are noted before the chips are built; the other way round, newly chosen members
      // would appear as bare codes.
      this.noteNames(rows)
      this.change({ presAudCodes: values.join() })
      this.showMembers()
    }
    const { presAudCodes: filterValue } = this.presentation
    openPophelp({ dataSource, filterName, wanted, multi_opt: '1', filterValue, choose, until: this.until })
  }

  private readonly next = async (): Promise<void> => {
    // Beside a date that there isn't stands how it is written.
    const fault = this.querySelector<HTMLElement>('[aria-invalid="true"]')
    // The first field marked invalid gets the focus, and nothing is emitted while there is one.
    if (fault) return fault.focus()
    // Spaces alone don't count as a description, though the text is passed on untrimmed.
    if (this.presentation.presDescr.trim()) return void this.emit('onNext', this.presentation)
    // The focus is moved after the message has been dealt with, as focusing earlier could compete
    // with it.
    await tellUser('Please give the presentation a description.')
    this.querySelector<HTMLElement>('#presDescr')?.focus()
  }

  protected override render(): TemplateResult {
    const { presentation: record } = this
    // A presentation that hasn't been saved has an empty presId, and the field for it is then left
    // out.
    const { presId, presFromDate, presToDate, presAudience } = record
    const foot = html`<button type="button" class="button upright" @click=${() => this.emit('onAbort')}>${icon(arrowLeft)}<span>Abort</span></button>
      <button type="button" class="button primary" @click=${this.next}>Next</button><span></span>`
    const options = Object.entries(audiences).map(([code, { displayVal }]) => html`<qv-option value=${code}>${displayVal}</qv-option>`)
    return drawScreen(
      { title: 'Presentation', foot },
      html`<div class="fields">
        ${presId ? html`<div class="field locked"><input id="presId" readonly .value=${presId}><label for="presId">Presentation ID</label></div>` : nothing}
        ${this.drawText('presDescr', 'Description', 120)}${this.drawText('presNote', 'Note', 250)}
        <qv-date-picker label="From" .qvValue=${presFromDate} @valueChange=${({ detail }: CustomEvent<string>) => this.change({ presFromDate: detail })}></qv-date-picker>
        <qv-date-picker label="To" .qvValue=${presToDate} @valueChange=${({ detail }: CustomEvent<string>) => this.change({ presToDate: detail })}></qv-date-picker>
        <qv-select label="Audience" .qvValue=${presAudience || '1'} @valueChange=${({ detail }: CustomEvent<string>) => this.setSelectedAud(detail)}>${options}</qv-select>
        ${this.drawMembers()}
      </div>`,
    )
  }

  /** With its initial beside it. */
  private drawText(name: 'presDescr' | 'presNote', label: string, length: number): TemplateResult {
    const value = this.presentation[name]
    const type = ({ target }: Event): void => this.change({ [name]: (target as HTMLInputElement).value })
    // live compares with what the input holds at this moment, not with what was drawn last. Text
    // just typed isn't set a second time, and a value replaced from outside still reaches the
    // input.
    return html`<div class="field withInitial ${name === 'presDescr' ? 'required' : ''}">
      <input id=${name} autocomplete="off" maxlength=${length} .value=${live(value)} @input=${type}><label for=${name}>${label}</label>
      <span class="mark small" aria-hidden="true">${initialOf(value)}</span>
    </div>`
  }

  private drawMembers(): unknown {
    const { chipData, audience } = this
    // An audience without a label for members has none to choose, so the chips and the lookup
    // button are left out.
    if (!audience.members) return nothing
    return html`<div class="field withInitial">
      <div class="multiInput">
        <qv-chip-input .dataList=${chipData} @dataChange=${({ detail }: CustomEvent<ChipData[]>) => this.changeChipValue(detail)}></qv-chip-input>
      </div>
 <label for="presMembers">${audience.members}</label>
      <span class="mark small" aria-hidden="true">${initialOf(chipData[0]?.display ?? '')}</span>
      <button type="button" id="presMembers" class="button" aria-label="Choose ${audience.members}" @click=${this.openMembers}>${icon(search)}</button>
    </div>`
  }
}
