/*
 * A masked entry with a default expression for strong passwords, checked by `QVPasswordValidator`.
 */
import { customElement } from 'lit/decorators.js'
import { EntryControl } from './EntryControl.ts'
import { QVPasswordValidator } from './validators.ts'

@customElement('qv-password')
export class QVPasswordComponent extends EntryControl {
  /**
   * The lookaheads ask for a digit, a special sign, a small and a capital letter in any order, the
   * end for eight signs or more: "aB3$efgh" fits, "aB3$efg" is too short.
   */
  override expression?: RegExp = /^(?=.*\d)(?=.*[!@#$%^&*])(?=.*[a-z])(?=.*[A-Z]).{8,}$/
  protected override readonly validator = new QVPasswordValidator(this)
  protected override readonly type = 'password'
}
