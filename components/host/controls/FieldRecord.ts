import { Subject } from 'rxjs'

/** What is wrong with a value: {email: {message: "…"}}, {message: "…"}. */
export type FieldErrors = Record<string, unknown>

export interface Validator {
  /** Nothing where the value will do. */
  validate(field: FieldRecord<unknown>): FieldErrors | null
}

/** What a form knows of an entry: its value, and what is wrong with it. */
export class FieldRecord<Value = string> {
  /** Of all validators together; nothing while the value will do. */
  errors: FieldErrors | null = null
  /** After each new value. */
  readonly changes = new Subject<void>()

  constructor(
    public value: Value,
    private readonly validators: readonly Validator[] = [],
  ) {}

  setValue(value: Value): void {
    this.value = value
    const found = this.validators.map((one) => one.validate(this)).filter((errors) => errors !== null)
    this.errors = found.length ? Object.assign({}, ...found) : null
    this.changes.next()
  }
}
