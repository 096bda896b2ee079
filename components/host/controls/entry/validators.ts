import type { FieldErrors, FieldRecord, Validator } from '../FieldRecord.ts'

/** What a page says about the check of an entry. It is read at each run, so a change counts from the next value on. */
interface Check {
  validation: boolean
  expression?: RegExp
  invalidMessage?: string
}

/** Runs where the page has switched it on. Without an expression everything will do. */
abstract class ExpressionValidator implements Validator {
  protected abstract readonly kind: string

  constructor(private readonly check: Check) {}

  validate({ value }: FieldRecord<unknown>): FieldErrors | null {
    const { validation, expression, invalidMessage } = this.check
    // Unlike `test`, `search` forgets where an expression with a "g" has stopped.
    const isFine = validation !== true || !(expression instanceof RegExp) || String(value).search(expression) >= 0
    return isFine ? null : { [this.kind]: { message: invalidMessage } }
  }
}

export class QVEmailValidator extends ExpressionValidator {
  protected readonly kind = 'email'
}

export class QVNumberValidator extends ExpressionValidator {
  protected readonly kind = 'number'
}

export class QVPasswordValidator extends ExpressionValidator {
  protected readonly kind = 'password'
}

export class QVPhoneValidator extends ExpressionValidator {
  protected readonly kind = 'phone'
}

/** Blanks are no text. */
export class QVTextAreaValidator implements Validator {
  constructor(private readonly check: { qvRequired: boolean; requiredMessage?: string; invalidMessage?: string }) {}

  validate({ value }: FieldRecord<unknown>): FieldErrors | null {
    const { qvRequired, requiredMessage, invalidMessage } = this.check
    if (!value) return qvRequired ? { message: requiredMessage } : null
    return String(value).trim() ? null : { message: invalidMessage }
  }
}

/** A line of text is always fine. */
export class QVTextboxValidator implements Validator {
  validate = (): null => null
}
