/*
 * Keeps an on/off state of its own, `isOn`, which the page sets through `qvChecked` and the user
 * through taps. UX1 draws it as a check box and UX3 as a chip; both call `turn`, which flips the
 * state and then tells the page.
 */
import { html, type PropertyValues, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { live } from 'lit/directives/live.js'
import check from 'lucide-static/icons/check.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { input } from '../HostElement.ts'
import { Control } from './Control.ts'

/** On or off. Each tap turns it, and `qvChange` tells {checked}. */
@customElement('qv-toggle-button')
export class QVToggleButtonComponent extends Control {
  @input('qvChecked', { type: Boolean }) qvChecked = false
  @input('qvDisabled', { type: Boolean }) qvDisabled = false

  @state() private isOn = false

  protected readonly designs = { UX1: () => this.drawPlain(), UX3: () => this.drawChip() }

  /** The page may say it anew; it needn't follow the user's taps. */
  protected override willUpdate(changed: PropertyValues<this>): void {
    // Only a changed `qvChecked` counts. If the page has said true and the user has turned it off,
    // saying true again changes nothing.
    if (changed.has('qvChecked')) this.isOn = this.qvChecked
  }

  private drawPlain(): TemplateResult {
    const { isOn, qvDisabled } = this
    // The browser ticks the box before lit draws. `live` compares with the box itself, so it is
    // put right even if a listener has reset the state to what was last drawn.
    return html`<label><input type="checkbox" .checked=${live(isOn)} ?disabled=${qvDisabled} @change=${this.turn}>${this.caption}</label>`
  }

  private drawChip(): TemplateResult {
    const { isOn, qvDisabled } = this
    return html`<button type="button" class="chip" aria-pressed=${isOn} ?disabled=${qvDisabled} @click=${this.turn}>
      ${this.caption}${icon(isOn ? check : plus)}
    </button>`
  }

  private turn(): void {
    this.isOn = !this.isOn
    // Listeners hear this before the element is drawn again, as lit updates later.
    this.emit('qvChange', { checked: this.isOn })
  }
}
