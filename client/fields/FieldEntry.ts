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
  /** The value that he found there; nothing until he changes it. */
  private found?: string
  private written = { value: '', text: '' }
  /** He is the one who changes the value now. */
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

  /** What he has typed since he came; empty when he found it there. */
  get typed(): string {
    return this.found === undefined || this.found === this.value ? '' : this.value
  }

  isLocked = ({ protect }: Pick<Field, 'protect'>): boolean => protect || this.field.fixed || this.context.isViewed

  /** What the input says where it isn't the value itself: "1,250" for 1250, as long as somebody is typing there. */
  textOf = (value: string): string => (this.written.value === value ? this.written.text : value)

  /** On every input event. `text`: how the user has written the value. */
  type(value: string, text = value): void {
    this.found ??= this.value
    this.written = { value, text }
    this.isTyping = true
    this.context.model.type(this.field.id, value)
    this.isTyping = false
  }

  /** For inputs that are done with one touch. */
  choose(value: string): void {
    this.type(value)
    this.done()
  }

  /** What can't be read is marked and told to nobody else until it has been mended. */
  done(): void {
    const { field, context, found } = this
    if (this.isChoosing || this.isLocked(context.model.get(field.id))) return
    if (found !== undefined && this.kind.tidy) this.type(this.kind.tidy(this.value, field))
    const { value } = this
    const error = checkField(field, value, context.model.isEntered(field.id))
    if (error) afterPress(() => this.mark(value, error))
    if (error && value) return
    this.found = undefined
    if (found === undefined || found === value) return
    debug(() => `In drawFreeForm ${this.kind.name} nodeName[${field.id}] currValue[${value}]`)
    context.changed(field.id, found)
  }

  private mark(value: string, error: string): void {
    const { field, context } = this
    if (!context.until.aborted && this.value === value) context.model.take([[field.id, { error }]])
  }
}
