/*
 * Draws a check box whose state lives in `qvChecked` or, if a form hands over a `model`, in that
 * record. Before each drawing the record's value is copied to `qvChecked`; a change by the user
 * goes the other way, to the element, the record and then the page.
 */
import { html, nothing, type PropertyValues, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { input } from '../../HostElement.ts'
import type { FieldRecord } from '../FieldRecord.ts'
import { TickControl } from './TickControl.ts'

/** A check box. `qvChange` tells {checked} after each of the user's changes. */
@customElement('qv-checkbox')
export class QVCheckboxComponent extends TickControl {
  @input('qvName') qvName?: string
  @input('qvType') qvType = 'checkbox'
  @input('qvValue') qvValue?: string
  /** Some of what it stands for is ticked. */
  @input('qvIndeterminate', { type: Boolean }) qvIndeterminate = false
  @input('qvAlign') qvAlign?: string
  /** A form's record of it, true while it is ticked: it takes the place of `qvChecked`. */
  @input(undefined, { attribute: false }) model?: FieldRecord<boolean>

  protected override willUpdate(changed: PropertyValues<this>): void {
    const { model } = this
    // A stream once followed stays followed, so the comparison keeps a replaced record from
    // causing drawings.
    if (changed.has('model') && model) this.follow(model.changes, () => this.model === model && this.requestUpdate())
    // This happens at each update, so a `qvChecked` set from outside doesn't last while there is a
    // record.
    if (model) this.qvChecked = model.value
  }

  protected override drawInput(): TemplateResult {
    // While it is indeterminate the box is unticked underneath, whatever `qvChecked` says, so the
    // user's next tap ticks it.
    const { qvIndeterminate } = this
    return html`<input
      type=${this.qvType}
      id=${this.qvId ?? nothing}
      name=${this.qvName ?? nothing}
      value=${this.qvValue ?? nothing}
      align=${this.qvAlign ?? nothing}
      ?required=${this.qvRequired}
      ?disabled=${this.qvDisabled}
      .checked=${live(this.qvChecked && !qvIndeterminate)}
      .indeterminate=${live(qvIndeterminate)}
      @change=${this.change}
    >`
  }

  /**
   * The label encloses the input, so a tap on the tick or the caption turns the box, too.
   */
  protected override drawTick(): TemplateResult {
    return html`<label class="tick">${this.drawInput()}<span class="check">${icon(check)}</span>${this.caption}</label>`
  }

  private change({ target }: Event): void {
    const { checked } = target as HTMLInputElement
    this.qvChecked = checked
    this.qvIndeterminate = false
    // The record comes before the event: whoever hears `qvChange` finds the new value and its
    // errors there already.
    this.model?.setValue(checked)
    this.emit('qvChange', { checked })
  }
}
