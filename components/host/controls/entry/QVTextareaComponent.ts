/*
 * Draws a `textarea` instead of an input and brings default messages of its own, one for missing
 * text and one for text that doesn't fit.
 */
import { customElement } from 'lit/decorators.js'
import { literal } from 'lit/static-html.js'
import { input } from '../../HostElement.ts'
import { EntryControl } from './EntryControl.ts'
import { QVTextAreaValidator } from './validators.ts'

@customElement('qv-textarea')
export class QVTextareaComponent extends EntryControl {
  @input() requiredMessage?: string = 'Please enter some text'
  override invalidMessage?: string = 'Please enter valid text'
  protected override readonly validator = new QVTextAreaValidator(this)
  protected override readonly tag = literal`textarea`
}
