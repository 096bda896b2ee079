/*
 * An entry of type `tel` with the matching phone keyboard, marked as short and checked by
 * `QVPhoneValidator`.
 */
import { customElement } from 'lit/decorators.js'
import { EntryControl } from './EntryControl.ts'
import { QVPhoneValidator } from './validators.ts'

@customElement('qv-phone')
export class QVPhoneComponent extends EntryControl {
  protected override readonly validator = new QVPhoneValidator(this)
  protected override readonly isShort = true
  protected override readonly type = 'tel'
  protected override readonly keyboard = 'tel'
}
