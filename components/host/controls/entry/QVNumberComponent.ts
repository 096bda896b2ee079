import { customElement } from 'lit/decorators.js'
import { EntryControl } from './EntryControl.ts'
import { QVNumberValidator } from './validators.ts'

/** A number of ten digits, unless the page has an expression of its own. */
@customElement('qv-number')
export class QVNumberComponent extends EntryControl {
  override expression?: RegExp = /^\+?\d{2}[- ]?\d{3}[- ]?\d{5}$/
  protected override readonly validator = new QVNumberValidator(this)
  protected override readonly isShort = true
  protected override readonly keyboard = 'decimal'
}
