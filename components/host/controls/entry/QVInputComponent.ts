import type { PropertyValues } from 'lit'
import { input } from '../../HostElement.ts'
import { Control } from '../Control.ts'
import { FieldRecord, type Validator } from '../FieldRecord.ts'

let drawn = 0

/** What all controls have in common that take an entry. Its user's changes come as `valueChange`. */
export abstract class QVInputComponent extends Control {
  @input('placeholder') qvPlaceholder = ''
  @input('required', { type: Boolean }) qvRequired = false
  @input('value') qvValue = ''
  @input('disabled', { type: Boolean }) qvDisabled = false
  /** Of the drawn input; each control has its own. */
  @input('type') qvType?: string
  @input('maxlength', { type: Number }) qvMaxlength = 2 ** 19
  @input('minlength', { type: Number }) qvMinlength = 0
  @input('readOnly', { type: Boolean }) qvReadOnly = false
  @input('autofocus', { type: Boolean }) qvAutofocus = false
  @input('autocomplete') qvAutocomplete = 'off'
  @input('label') qvLabel = ''
  /** "after" and "bottom" put it behind the box, where the design has no place of its own for it. */
  @input('labelPosition') qvLabelPostion = 'top'

  /** Of the drawn input, for its label. */
  protected readonly boxId = `entry_${++drawn}`
  protected readonly validator?: Validator
  /** Two of them share a line of the form. */
  protected readonly isShort: boolean = false
  #model?: FieldRecord
  #isTyping = false

  /** The form's record of the entry, as the design shows it that is drawn now. */
  get model(): FieldRecord {
    this.#model ??= this.#bind()
    return this.#model
  }

  /** Nobody is told of a fault while he is still typing what was right before. */
  get isFaulty(): boolean {
    return this.model.errors !== null && !this.#isTyping
  }

  /** By which style sheets know the plain designs. */
  protected get look(): string {
    return this.uxDesign === 'UX3' ? 'field' : this.uxDesign
  }

  protected override get frame(): Record<string, boolean> {
    const { look, isShort } = this
    return { [look]: true, half: isShort && look === 'field', required: this.qvRequired, error: this.isFaulty }
  }

  /** What the user has entered. */
  protected enter(value: string): void {
    this.#isTyping ||= !this.model.errors
    this.model.setValue(value)
    this.emit('valueChange', value)
  }

  protected leave(): void {
    if (!this.#isTyping) return
    this.#isTyping = false
    this.requestUpdate()
  }

  protected override willUpdate(changed: PropertyValues): void {
    if (this.hasUpdated && changed.has('uxDesign')) {
      this.#model?.changes.complete()
      this.#model = undefined
    }
    const value = this.qvValue ?? ''
    if (value !== this.model.value) this.model.setValue(value)
  }

  #bind(): FieldRecord {
    const model = new FieldRecord('', this.validator && [this.validator])
    model.changes.subscribe(() => {
      this.qvValue = model.value
      this.requestUpdate()
    })
    if (this.qvValue) model.setValue(this.qvValue)
    return model
  }
}
