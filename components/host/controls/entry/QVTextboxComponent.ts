/*
 * An entry with the inherited type and keyboard, checked by `QVTextboxValidator`.
 */
import { customElement } from 'lit/decorators.js'
import { EntryControl } from './EntryControl.ts'
import { QVTextboxValidator } from './validators.ts'

@customElement('qv-textbox')
export class QVTextboxComponent extends EntryControl {
  protected override readonly validator = new QVTextboxValidator()
}
