/*
 * Brings a typed or picked date into one form before it is stored. The first of the `patterns`
 * writes the value, the second writes the text in the box, and all of them serve for reading.
 * Typed text comes through `take`, a picked date through `open`, and both end in `enter`, which
 * sets the model and emits the value. Text that no pattern reads is kept as typed and fails the
 * validator, so that the user can mend it.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import calendar from 'lucide-static/icons/calendar.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { openPicker } from '../../../../kit/inputs/openPicker.ts'
import { readDate, writeDate } from '../../../../kit/texts/dates.ts'
import { getCurrentOS } from '../../currentOS.ts'
import { QVInputComponent } from '../entry/QVInputComponent.ts'
import type { Validator } from '../FieldRecord.ts'

/** A date, or a part of one: chosen with the device's picker, or typed. Its value is told once it is whole. */
export abstract class PickerControl extends QVInputComponent {
  protected override readonly isShort = true
  protected override readonly validator: Validator = {
    validate: ({ value }) =>
      !value || this.read(String(value)) ? null : { date: { message: `Please enter it like this: ${this.example}` } },
  }
  /**
   * These are functions because `drawPlain` and `drawField` are fields set further down, which
   * don't exist yet at this point.
   */
  protected readonly designs = { UX1: () => this.drawPlain(), UX2: () => this.drawPlain(), UX3: () => this.drawField() }

  protected abstract readonly picker: 'date' | 'month'
  /** Of the value, of the text in the box, and others that may be typed. */
  protected abstract get patterns(): [value: string, shown: string, ...typed: string[]]

  /**
   * Where several patterns fit a text the earliest one wins, so their order matters. If none fits,
   * the result is undefined.
   */
  private read(text: string): Date | undefined {
    return this.patterns.map((pattern) => readDate(text, pattern)).find(Boolean)
  }

  private get example(): string {
    return writeDate(new Date(), this.patterns[1])
  }

  private get shown(): string {
    const date = this.read(this.qvValue ?? '')
    return date ? writeDate(date, this.patterns[1]) : (this.qvValue ?? '')
  }

  /**
   * For a month "dec 2025" is entered as "12/2025". `leave` has to follow `enter`, which may mark
   * the entry as still being typed and so hold back its fault.
   */
  private take(text: string): void {
    const date = this.read(text)
    this.enter(date ? writeDate(date, this.patterns[0]) : text.trim())
    this.leave()
  }

  private open(panel: Element): void {
    // The picker has a fixed pattern of its own, so the value is translated on the way in and
    // again on the way out.
    const pattern = this.picker === 'date' ? 'yyyy-MM-dd' : 'yyyy-MM'
    const date = this.read(this.qvValue ?? '')
    openPicker(panel, {
      type: this.picker,
      label: this.qvLabel,
      value: date ? writeDate(date, pattern) : '',
      choose: (picked) => {
        const chosen = readDate(picked, pattern)
        this.enter(chosen ? writeDate(chosen, this.patterns[0]) : '')
      },
      turns: getCurrentOS() === 'iOS',
    })
  }

  /**
   * `live` compares with what the box holds now. If typed text leads to the same shown date as
   * before, a plain binding would see no change and leave the typed text standing.
   */
  private drawBox(): TemplateResult {
    // A finger gets the picker, and no keyboard.
    return html`<input
        id=${this.boxId}
        inputmode="none"
        autocomplete="off"
        placeholder=${this.qvPlaceholder}
        .value=${live(this.shown)}
        aria-invalid=${this.isFaulty}
        ?required=${this.qvRequired}
        ?disabled=${this.qvDisabled}
        ?readonly=${this.qvReadOnly}
        @change=${({ target }: Event) => this.take((target as HTMLInputElement).value)}
      />`
  }

  /**
   * `currentTarget` is the button even where the tap hits its icon, so the panel is the button's
   * parent.
   */
  private drawButton = (): TemplateResult =>
    html`<button
      type="button"
      class="button picks"
      tabindex="-1"
      aria-label="Choose ${this.qvLabel}"
      ?disabled=${this.qvDisabled || this.qvReadOnly}
      @click=${({ currentTarget }: Event) => this.open((currentTarget as Element).parentElement!)}
    >
      ${icon(calendar)}
    </button>`

  private drawField = (): TemplateResult =>
    html`${this.drawBox()}<label for=${this.boxId}>${this.qvLabel}</label>${this.drawButton()}
      ${this.isFaulty ? html`<p role="alert">Please enter it like this: ${this.example}</p>` : nothing}`
  private drawPlain = (): TemplateResult => html`<label for=${this.boxId}>${this.qvLabel}</label>${this.drawBox()}${this.drawButton()}`
}
