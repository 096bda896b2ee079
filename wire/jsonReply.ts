import { checkNull } from '../kit/texts/checkNull.ts'
import type { JsonObject } from '../kit/texts/jsonValues.ts'
import { readObject } from '../kit/texts/readObject.ts'

/** The object that a reply holds; nothing where the server has sent nothing, or "null". Throws where something else has come. */
export function readReplyJson(text: string): JsonObject | undefined {
  if (!checkNull(text.trim())) return undefined
  const reply = readObject(text)
  if (!reply) throw new Error('No object.')
  return reply
}

/** The same as a server writes it: nothing where `list` has nothing in it. */
export const writeReplyJson = (list: readonly unknown[], reply: object): string => (list.length ? JSON.stringify(reply) : '')

/** A list in JSON, whatever it is of. Servers may send nothing where it is empty, or "null". */
export const readListJson = (text: string): unknown => (checkNull(text.trim()) ? JSON.parse(text) : [])

/** The same as a server writes it: nothing where there is nothing. */
export const writeListJson = (list: readonly unknown[]): string => (list.length ? JSON.stringify(list) : '')
