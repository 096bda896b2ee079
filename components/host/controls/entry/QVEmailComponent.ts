import { customElement } from 'lit/decorators.js'
import { EntryControl } from './EntryControl.ts'
import { QVEmailValidator } from './validators.ts'

/** Of type "text": a browser's own kind of entry rewrites addresses with letters like "ø". */
@customElement('qv-email')
export class QVEmailComponent extends EntryControl {
  protected override readonly validator = new QVEmailValidator(this)
  protected override readonly keyboard = 'email'
}
