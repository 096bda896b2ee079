import { debug } from '../../kit/log.ts'
import type { LookupRow } from '../../wire/lookups/lookup.ts'
import type { Field } from '../objects/record/FormDataModel.ts'
import { afterPress } from './afterPress.ts'
import type { Descriptor } from './Descriptor.ts'
import type { FieldContext } from './FieldContext.ts'
import type { FieldKind } from './FieldKind.ts'
import { checkField } from './values/checkField.ts'

/** What a user does to one field, from the first key until the field is left. */
export class FieldEntry {
  /** The value that stood there before the user changed it; nothing as long as it is unchanged. */
  private before?: string
  private written = { value: '', text: '' }
  /** The value is being changed by its user now. */
  isTyping = false
  /** The list of the field's values is open: a text that was typed before is no entry yet. */
  isChoosing = false
  /** The typed value whose row is still being looked up: nobody is told of it before that. */
  lookedUp?: string
  /** The row that was chosen last from the field's lookup. */
  chosen?: LookupRow

  constructor(
    readonly field: Descriptor,
    readonly context: FieldContext,
    private readonly kind: Pick<FieldKind, 'name' | 'tidy'>,
  ) {}

  get value(): string {
    return this.context.model.get(this.field.id).value
  }

  /** Something was typed here, and the user hasn't left the field since. */
  get isTouched(): boolean {
    return this.before !== undefined
  }

  /** The text that the user has typed since the field was entered; empty when the value is still the old one. */
  get typed(): string {
    return this.found === this.value ? '' : this.value
  }

  /** The value that the user found in the field. */
  get found(): string {
    return this.before ?? this.value
  }

  isLocked = ({ protect }: Pick<Field, 'protect'>): boolean => protect || this.field.fixed || this.context.isViewed

  /**
   * What the input says. While somebody types, a number stands there as it was written: "1,250" for 1250. A value that came is without the
   * blanks that fill up its column: they would leave no room to write on.
   */
  textOf = (value: string): string => (this.written.value === value ? this.written.text : value.trimEnd())

  /** On every input event. `text`: how the user has written the value. */
  type(value: string, text = value): void {
    this.before ??= this.value
    // Who has taken back what he had typed has changed nothing: he has never seen the blanks that fill up a column.
    const entered = value === this.before.trimEnd() ? this.before : value
    this.written = { value: entered, text }
    // An input that goes with its row is left while the field is drawn: that types, too.
    const { isTyping } = this
    this.isTyping = true
    this.context.model.type(this.field.id, entered)
    this.isTyping = isTyping
  }

  /** For inputs that are done with one touch. `isOther`: the choice has changed further fields of the row, if not this one. */
  choose(value: string, isOther = false, since?: number): void {
    if (value !== this.value) this.type(value, value.trimEnd())
    this.done(isOther, since)
  }

  /** The user has left the field. A value that can't be read is marked, and told to nobody until it has been mended. */
  done(isOther = false, since?: number): void {
    const { field, context, before } = this
    if (this.isChoosing || this.lookedUp === this.value || this.isLocked(context.model.get(field.id))) return
    if (before !== undefined && this.kind.tidy) {
      // What is as it was stays so, in whichever way the server writes it: told of "7.50" for its "7.5000" it might look up prices anew.
      const tidy = this.value === before ? before : this.kind.tidy(this.value, field)
      // Typed once more, the same value would be newer than the one of which the server is being told.
      if (tidy === this.value) this.written = { value: tidy, text: tidy.trimEnd() }
      else this.type(tidy)
    }
    const { value } = this
    if (this.findFault() && value) return
    this.before = undefined
    if (!isOther && (before === undefined || before === value)) return
    debug(() => `In drawFreeForm ${this.kind.name} nodeName[${field.id}] currValue[${value}]`)
    context.changed(field.id, before === value ? undefined : before, since)
  }

  /** What is wrong with the value, in words; it is marked, too. */
  findFault(): string {
    const { field, context, value } = this
    const error = value || !context.mayStayEmpty?.() ? checkField(field, value, context.model.cameWith(field.id)) : ''
    if (error) afterPress(() => this.mark(value, error))
    return error
  }

  private mark(value: string, error: string): void {
    const { field, context } = this
    if (!context.until.aborted && this.value === value) context.model.take([[field.id, { error }]])
  }
}
