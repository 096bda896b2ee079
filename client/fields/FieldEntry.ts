import { debug } from '../../kit/log.ts'
import type { LookupRow } from '../../wire/lookups/lookup.ts'
import type { Field } from '../objects/record/FormDataModel.ts'
import { afterPress } from './afterPress.ts'
import type { Descriptor } from './Descriptor.ts'
import type { FieldContext } from './FieldContext.ts'
import type { FieldKind } from './FieldKind.ts'
import { checkField } from './values/checkField.ts'

/** What the user does to one field, from his first key to the moment when he is done with it. */
export class FieldEntry {
  /** The value that its user found there, until he is done with another. */
  private before?: string
  private written = { value: '', text: '' }
  /** The value is being changed by its user now. */
  isTyping = false
  /** A list of its values is open: what the field says meanwhile is no entry yet. */
  isChoosing = false
  /** The row of its lookup that was chosen last. */
  chosen?: LookupRow

  constructor(
    readonly field: Descriptor,
    readonly context: FieldContext,
    private readonly kind: Pick<FieldKind, 'name' | 'tidy'>,
  ) {}

  get value(): string {
    return this.context.model.get(this.field.id).value
  }

  /** Something was entered here, and its user isn't done with it. */
  get isTouched(): boolean {
    return this.before !== undefined
  }

  /** What the user has typed since he came; empty when the value was there before. */
  get typed(): string {
    return this.found === this.value ? '' : this.value
  }

  /** The value that the user found when he came. */
  get found(): string {
    return this.before ?? this.value
  }

  isLocked = ({ protect }: Pick<Field, 'protect'>): boolean => protect || this.field.fixed || this.context.isViewed

  /** What the input says where it isn't the value itself: "1,250" for 1250, as long as somebody is typing there. */
  textOf = (value: string): string => (this.written.value === value ? this.written.text : value)

  /** On every input event. `text`: how the user has written the value. */
  type(value: string, text = value): void {
    this.before ??= this.value
    this.written = { value, text }
    this.isTyping = true
    this.context.model.type(this.field.id, value)
    this.isTyping = false
  }

  /** For inputs that are done with one touch. `isOther`: the choice has changed further fields of the row, if not this one. */
  choose(value: string, isOther = false): void {
    if (value !== this.value) this.type(value)
    this.done(isOther)
  }

  /** The user has left the field. A value that can't be read is marked, and told to nobody until it has been mended. */
  done(isOther = false): void {
    const { field, context, before } = this
    if (this.isChoosing || this.isLocked(context.model.get(field.id))) return
    if (before !== undefined && this.kind.tidy) this.type(this.kind.tidy(this.value, field))
    const { value } = this
    const error = checkField(field, value, context.model.isEntered(field.id))
    if (error) afterPress(() => this.mark(value, error))
    if (error && value) return
    this.before = undefined
    if (!isOther && (before === undefined || before === value)) return
    debug(() => `In drawFreeForm ${this.kind.name} nodeName[${field.id}] currValue[${value}]`)
    context.changed(field.id, before === value ? undefined : before)
  }

  private mark(value: string, error: string): void {
    const { field, context } = this
    if (!context.until.aborted && this.value === value) context.model.take([[field.id, { error }]])
  }
}
