/*
 * Draws one native radio input whose tick depends on where the choice is held: inside a
 * `qv-radio-group` the group's value decides, otherwise the button's own `qvChecked`. A change
 * clears the buttons of the same name, emits the value and then hands it to the group, which has
 * its buttons drawn again.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import { input } from '../../HostElement.ts'
import type { QVRadioGroupComponent } from './QVRadioGroupComponent.ts'
import { TickControl } from './TickControl.ts'

/** One of several choices: those of its group, or those of the same name. `change` tells its value once the user has chosen it. */
@customElement('qv-radio-button')
export class QVRadioButtonComponent extends TickControl {
  @input('name') name?: string
  @input('qvType') qvType = 'radio'
  @input('qvValue') qvValue?: unknown

  private get group(): QVRadioGroupComponent | null {
    return this.closest<QVRadioGroupComponent>('qv-radio-group')
  }

  protected override drawInput(): TemplateResult {
    // In a group the tick needs strictly equal values: a group value of "1" doesn't tick a button
    // whose value is the number 1.
    const { group } = this
    return html`<input
      type=${this.qvType}
      id=${this.qvId ?? nothing}
      name=${this.name ?? group?.name ?? nothing}
      value=${this.qvValue ?? nothing}
      ?required=${this.qvRequired}
      ?disabled=${this.qvDisabled}
      .checked=${live(group ? group.qvValue === this.qvValue : this.qvChecked)}
      @change=${this.changeInput}
    >`
  }

  protected override drawTick(): TemplateResult {
    const box = html`${this.drawInput()}<span class="check"></span>`
    return html`<label class="tick">${this.qvLabelPosition === 'before' ? html`${this.caption}${box}` : html`${box}${this.caption}`}</label>`
  }

  changeInput(): void {
    // Names count across the whole document. A button without one clears no others here; in a
    // group the shared value does that.
    const others = this.name ? document.querySelectorAll<QVRadioButtonComponent>('qv-radio-button') : []
    for (const other of others) if (other.name === this.name) other.qvChecked = false
    // The loop has cleared this button too, so its own tick has to come after it.
    this.qvChecked = true
    this.emit('change', this.qvValue)
    this.group?.choose(this.qvValue)
  }
}
