/*
 * Lets the user enter a time of day, either in the browser's time field or in two boxes with a
 * clock. Typing, arrow keys, the clock and the clear button all end in `setTime`, which stores the
 * box texts and enters the joined time. A value set from outside takes the opposite way, through
 * `willUpdate` into the boxes. While either box is empty the value is "", so the boxes alone know
 * of a half-typed time.
 */
import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import clock from 'lucide-static/icons/clock.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { input } from '../../HostElement.ts'
import { clearButton } from '../clearButton.ts'
import { EntryControl } from '../entry/EntryControl.ts'
import type { Validator } from '../FieldRecord.ts'
import { TimeClock, twoDigits } from './TimeClock.ts'

type Unit = 'hhTime' | 'mmTime'
/**
 * `count` is one more than the highest number allowed, as both units start at 0.
 */
const units = { hhTime: { name: 'Hour', count: 24 }, mmTime: { name: 'Minute', count: 60 } }

/**
 * Keys that are left to the browser. A "." or "," gets through here, but `typeDigits` strips it
 * from the text.
 */
const passing = new Set(['Delete', 'Backspace', 'Tab', 'Escape', 'Enter', '.', ',', 'End', 'Home', 'ArrowLeft'])
const steps: Record<string, number> = { ArrowUp: 1, ArrowDown: -1 }

/** A time of the day, "08:30". */
@customElement('qv-time-picker')
export class QVTimePickerComponent extends EntryControl {
  /** Boxes for hour and minute with a clock, in place of the browser's own time field. */
  @input('isCustomTimePicker', { type: Boolean }) isCustomTimePicker = false

  /** As they were typed. */
  private hhTime = ''
  private mmTime = ''
  /**
   * The open clock itself, or undefined while there is none.
   */
  private isShowClock?: TimeClock

  protected override readonly isShort = true
  protected override readonly type = 'time'
  /**
   * Looks at the boxes, because a minute without an hour gives the same empty value as no entry at
   * all. An hour without a minute is no fault: `finish` completes it.
   */
  protected override readonly validator: Validator = {
    validate: () => (!this.hhTime && this.mmTime ? { time: { message: 'Please enter the hour, too' } } : null),
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback()
    this.isShowClock?.close()
  }

  /** Opens the clock, or closes it. */
  showClock(): void {
    if (this.isShowClock) {
      this.isShowClock.close()
      return
    }
    // An empty box counts as 0, so without a time the clock opens at midnight.
    this.isShowClock = new TimeClock({
      name: this.qvLabel || this.qvPlaceholder || 'Time',
      hour: Number(this.hhTime),
      minute: Number(this.mmTime),
      take: (hour, minute) => this.setTime({ hhTime: twoDigits(hour), mmTime: twoDigits(minute) }),
      // Without this reset the next press of the button would try to close a clock that is gone,
      // rather than open a new one.
      closed: () => {
        this.isShowClock = undefined
      },
    })
  }

  _clearInput(_: Event): void {
    this.setTime({ hhTime: '', mmTime: '' })
  }

  protected override get frame(): Record<string, boolean> {
    return { ...super.frame, 'time-picker-container': true }
  }

  protected override willUpdate(changed: PropertyValues): void {
    // The value also changes through the user's own typing, and then the boxes must stay as they
    // are. If the hour of 08:30 is deleted, the value becomes "", which equals `#time()`; without
    // this comparison the minute would be wiped, too.
    if (changed.has('qvValue') && this.qvValue !== this.#time()) {
      // "8:30" fills the boxes with "08" and "30", and seconds after the minute are ignored.
      // "24:00", "08:75" or anything unreadable empties both.
      const [, hour = '', minute = ''] = /^(\d\d?):(\d\d)/.exec(this.qvValue) ?? []
      const isTime = hour !== '' && Number(hour) < 24 && Number(minute) < 60
      this.hhTime = isTime ? twoDigits(hour) : ''
      this.mmTime = isTime ? minute : ''
    }
    super.willUpdate(changed)
  }

  /** Phone keyboards don't say which key it was: there `typeDigits` keeps the letters out. */
  private numbersOnly(unit: Unit, event: KeyboardEvent): void {
    const { key } = event
    const step = steps[key]
    // An empty box counts as 0: ArrowUp makes it "01", ArrowDown "23" or "59".
    if (step) this.validateTime(unit, Number(this[unit]) + step)
    else if (passing.has(key) || /^\d$|^(Unidentified|Process)$/.test(key) || ((event.ctrlKey || event.metaKey) && /^[acvx]$/i.test(key)))
      return
    event.preventDefault()
  }

  /** Beyond either end it goes on at the other. */
  private validateTime(unit: Unit, count: number): void {
    const { count: all } = units[unit]
    // `all` is added first because the remainder of a negative number is negative: hour -1 gives
    // 23 % 24 = 23, and 24 gives 48 % 24 = 0.
    this.setTime({ [unit]: twoDigits((count + all) % all) })
  }

  /** A digit too much begins anew, and a whole hour leads on to the minute. */
  private typeDigits(unit: Unit, box: HTMLInputElement): void {
    const digits = box.value.replace(/\D/g, '')
    // "24" in the hour box becomes "4", "75" in the minute box "5".
    const typed = Number(digits) < units[unit].count ? digits : digits.slice(-1)
    this.setTime({ [unit]: typed })
    // No hour of two digits begins with 3 or more, so a "3" moves on at once, while "2" waits for
    // a possible second digit.
    if (unit === 'hhTime' && (typed.length === 2 || Number(typed) > 2)) this.querySelector<HTMLElement>(`#${this.boxId}_mmTime`)!.focus()
  }

  /** Whoever enters an hour alone means the full one. */
  private finish({ relatedTarget }: FocusEvent): void {
    // Going from one box to the other is not leaving. Without this, the jump from hour to minute
    // would already fill in "00".
    if ((relatedTarget as Element | null)?.closest('.time') === this.querySelector('.time')) return
    const { hhTime, mmTime } = this
    // "9" and "" become "09" and "00". "" and "5" become "" and "05": the hour is not made up, and
    // the validator finds it missing.
    const [hour, minute] = [hhTime && twoDigits(hhTime), mmTime || hhTime ? twoDigits(mmTime) : '']
    // Someone who merely passes through the boxes enters nothing. The completed time has to be set
    // before `leave`.
    if (hour !== hhTime || minute !== mmTime) this.setTime({ hhTime: hour, mmTime: minute })
    this.leave()
  }

  private setTime(changed: Partial<Record<Unit, string>>): void {
    Object.assign(this, changed)
    this.enter(this.#time())
  }

  #time = (): string => (this.hhTime && this.mmTime ? `${twoDigits(this.hhTime)}:${twoDigits(this.mmTime)}` : '')

  protected override drawField(): TemplateResult {
    if (this.isCustomTimePicker)
      return html`${this.drawBoxes()}<label for="${this.boxId}_hhTime">${this.qvLabel || this.qvPlaceholder}</label>`
    return html`${super.drawField()}${this.qvValue ? clearButton(this) : null}`
  }

  protected override drawPlain(): TemplateResult {
    if (!this.isCustomTimePicker) return super.drawPlain()
    return html`<label for="${this.boxId}_hhTime">${this.qvLabel}</label>${this.drawBoxes()}`
  }

  private drawBoxes(): TemplateResult {
    const isLocked = this.qvDisabled || this.qvReadOnly
    // `focusout` bubbles, unlike `blur`, so one listener serves both boxes. The clock button
    // stands outside the span, and moving to it finishes the entry.
    return html`<span class="time" @focusout=${this.finish}>${this.drawUnit('hhTime')}:${this.drawUnit('mmTime')}</span>
      <button type="button" class="button" aria-label="Clock" ?disabled=${isLocked} @click=${() => this.showClock()}>${icon(clock)}</button>`
  }

  private drawUnit(unit: Unit): TemplateResult {
    // `live` compares with what the box really shows. After a stripped sign the stored digits may
    // be unchanged, and Lit would otherwise leave the sign standing. Selecting the text on focus
    // lets the next digit replace it.
    return html`<input
      id="${this.boxId}_${unit}"
      aria-label=${units[unit].name}
      aria-invalid=${this.isFaulty}
      inputmode="numeric"
      maxlength="2"
      autocomplete="off"
      .value=${live(this[unit])}
      ?disabled=${this.qvDisabled}
      ?readonly=${this.qvReadOnly}
      ?autofocus=${this.qvAutofocus && unit === 'hhTime'}
      @focus=${({ target }: FocusEvent) => (target as HTMLInputElement).select()}
      @keydown=${(event: KeyboardEvent) => this.numbersOnly(unit, event)}
      @input=${({ target }: Event) => this.typeDigits(unit, target as HTMLInputElement)}
    >`
  }
}
