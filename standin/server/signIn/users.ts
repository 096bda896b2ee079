import { sha256Digest } from '../../../kit/texts/digest.ts'
import type { User } from '../company.ts'
import { company } from '../readCompany.ts'
import type { Visitor } from '../visitors.ts'

/** Codes are compared without case: phones begin a text with a capital as they like. */
export const findUser = (code = ''): User | undefined => company.users.find((user) => user.code.toLowerCase() === code.trim().toLowerCase())

/** What the user has signed in with, the newest last: what he has changed counts for his browser only. */
export const passwordsOf = ({ passwords }: Visitor, { code, password }: User): string[] => [password, ...(passwords.get(code) ?? [])]

export const passwordOf = (visitor: Visitor, user: User): string => passwordsOf(visitor, user).at(-1)!
export const digestOf = (visitor: Visitor, user: User): string => sha256Digest(passwordOf(visitor, user))
