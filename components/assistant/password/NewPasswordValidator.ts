import type { FieldErrors, FieldRecord, Validator } from '../../host/controls/FieldRecord.ts'
import type { PageUser } from '../../host/window.ts'

/** A rule as its user reads it, and what it asks of a password. */
export interface PasswordRule {
  id: string
  /** "unchecked" until the password keeps it. */
  status: 'unchecked' | 'checked'
  displayText: string
  pattern?: string
  /** The password must not hold the user's code or names. */
  matchUser?: ''
  /** The password must not hold the word "password". */
  matchText?: ''
  /** Where other letters are used, the server alone judges it. */
  isAdvice?: boolean
}

/** Letters, digits and signs that the server takes. */
const signs = '[a-zA-Z0-9!@./#&+-_*$%]'
const shortest = 6

/** `minLength`: what this server asks for. With other letters than English ones the signs don't count. */
export function makeRules(minLength = 0, isEnglish = true): PasswordRule[] {
  const length = Math.max(minLength || 0, shortest)
  const rule = { status: 'unchecked' } as const
  return [
    {
      ...rule,
      id: 'error1',
      displayText: ` Password length must be equal to or more than ${length} characters. `,
      pattern: isEnglish ? `^(${signs}{${length},}$)` : `^.{${length},}$`,
    },
    { ...rule, id: 'error2', displayText: ' Password cannot be same as user code, first / middle / last name of user. ', matchUser: '' },
    { ...rule, id: 'error3', displayText: ' The word password cannot be used as password . ', matchText: '' },
    {
      ...rule,
      id: 'error4',
      displayText: ' The password must contain atleast one uppercase character, lowercase character and a digit.  ',
      pattern: '^(?=.*?[A-Z])(?=.*?[a-z])(?=.*?[0-9])',
      isAdvice: !isEnglish,
    },
  ]
}

/** Whose names his password must not hold. */
export type PasswordOwner = Omit<PageUser, 'minPwdLen'>

/** What a password breaks of its rules. */
export class NewPasswordValidator implements Validator {
  /** In capitals. */
  readonly #own: readonly string[]

  constructor(
    private readonly rules: readonly PasswordRule[],
    { userCode = '', userType, fname = '', mname = '', lname = '' }: PasswordOwner,
  ) {
    // A middle name "J" would forbid every "j". Only employees have names of their own.
    const names = userType === 'E' ? [fname, mname, lname].filter((name) => name.trim().length > 2) : []
    this.#own = [userCode, ...names].map((word) => word.trim().toUpperCase()).filter(Boolean)
  }

  validate({ value }: Pick<FieldRecord<unknown>, 'value'>): FieldErrors | null {
    const failed = this.rules.filter((rule) => this.breaks(rule, value as string | undefined))
    return failed.length ? Object.fromEntries(failed.map(({ id }) => [id, true])) : null
  }

  private breaks({ pattern, matchUser, matchText }: PasswordRule, value?: string | null): boolean {
    if (pattern !== undefined) return !value || !new RegExp(pattern).test(value)
    if (value === undefined || value === null) return false
    const words = [...(matchUser === undefined ? [] : this.#own), ...(matchText === undefined ? [] : ['PASSWORD'])]
    return !value || words.some((word) => value.toUpperCase().includes(word))
  }
}
