import { customElement } from 'lit/decorators.js'
import { ContentElement } from '../../ContentElement.ts'
import { input } from '../../HostElement.ts'

let options = 0

/** One of the choices of a select, with its words inside. */
@customElement('qv-option')
export class QVOption extends ContentElement {
  @input('value') qvValue?: unknown
  @input('id', { reflect: true }) qvId = `qv-option-${options++}`
  @input('disabled', { type: Boolean }) qvDisabled = false

  get viewValue(): string {
    return (this.textContent ?? '').trim()
  }
}
