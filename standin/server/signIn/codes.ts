import { randomInt } from 'node:crypto'
import type { User } from '../company.ts'
import { company } from '../readCompany.ts'
import type { Visitor } from '../visitors.ts'

/** What a code is good for. */
type Purpose = 'sign-in' | 'new password'

export interface SentCode {
  user: User
  purpose: Purpose
  code: string
}

/** Sends the user a code; the one before it counts no longer. The phone takes the first word with a digit for the code. */
export function sendCode(visitor: Visitor, user: User, purpose: Purpose, appHash = ''): void {
  const code = String(randomInt(10_000, 100_000))
  visitor.sentCode = { user, purpose, code }
  visitor.messages.push(`${code} is your code for ${company.company.name}.\n${appHash}`)
}

/** The user to whom this code was sent. It serves once. */
export function takeCode(visitor: Visitor, purpose: Purpose, code?: string): User | undefined {
  const { sentCode } = visitor
  if (sentCode?.purpose !== purpose || sentCode.code !== code?.trim()) return undefined
  delete visitor.sentCode
  return sentCode.user
}
