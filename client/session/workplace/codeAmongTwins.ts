import { isSameName } from '../../../kit/texts/isSameName.ts'
import type { Application } from '../../../wire/signIn/applications.ts'

/** The code of an application where another one bears the same description; empty where that tells which one it is. */
export const codeAmongTwins = ({ code, description }: Application, all: readonly Application[]): string =>
  description && all.some((other) => other.code !== code && isSameName(other.description, description)) ? code : ''
