/*
 * Holds the value that the `qv-radio-button` elements inside compare with their own. A button
 * calls `choose`, which stores and emits the new value, and the update that follows reaches all
 * the buttons.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { customElement } from 'lit/decorators.js'
import { HostElement, input } from '../../HostElement.ts'
import type { QVRadioButtonComponent } from './QVRadioButtonComponent.ts'
import './QVRadioButtonComponent.ts'

let groups = 0

/** The radio buttons inside are one choice; its value is that of the chosen one. `change` tells it. */
@customElement('qv-radio-group')
export class QVRadioGroupComponent extends HostElement {
  @input('value') qvValue?: unknown
  @input('label') qvLabel?: string
  readonly name = `qv-radio-group-${++groups}`

  choose(value: unknown): void {
    this.qvValue = value
    this.emit('change', value)
  }

  protected override render(): TemplateResult {
    return html`<span role="radiogroup" aria-label=${this.qvLabel ?? nothing}>${this.caption}</span>`
  }

  protected override updated(): void {
    // The buttons look the value up here and don't get it as a property, so without this they
    // would keep their old ticks.
    for (const button of this.querySelectorAll<QVRadioButtonComponent>('qv-radio-button')) button.requestUpdate()
  }
}
