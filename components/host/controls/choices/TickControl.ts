import { html, type TemplateResult } from 'lit'
import { input } from '../../HostElement.ts'
import { Control } from '../Control.ts'

/** What a check box and a radio button have in common: a box beside its words, which are what the page has put inside. */
export abstract class TickControl extends Control {
  @input('qvId') qvId?: string
  @input('qvRequired', { type: Boolean }) qvRequired = false
  @input('qvDisabled', { type: Boolean }) qvDisabled = false
  @input('qvChecked', { type: Boolean }) qvChecked = false
  /** Where the words stand: "before" or "after" the box. */
  @input('qvLabelPosition') qvLabelPosition = 'after'

  protected readonly designs = { UX1: () => this.drawPlain(), UX3: () => this.drawTick() }

  protected abstract drawInput(): TemplateResult
  /** What stands for the input, which itself isn't seen. */
  protected abstract drawTick(): TemplateResult

  private drawPlain(): TemplateResult | null {
    if (this.qvLabelPosition === 'before') return html`<label>${this.caption}${this.drawInput()}</label>`
    if (this.qvLabelPosition === 'after') return html`<label>${this.drawInput()}${this.caption}</label>`
    return null
  }
}
