import { checkNull } from '../kit/texts/checkNull.ts'
import type { JsonObject } from '../kit/texts/jsonValues.ts'
import { readObject } from '../kit/texts/readObject.ts'

/**
 * The object that a reply holds; nothing where the server has sent nothing, "null" or an empty list. Throws where something else has come, such
 * as an object without any of the members that are `wanted`.
 */
export function readReplyJson(text: string, ...wanted: readonly string[]): JsonObject | undefined {
  if (!checkNull(text.trim()) || /^\s*\[\s*\]\s*$/.test(text)) return undefined
  const reply = readObject(text)
  const names = Object.keys(reply ?? {})
  if (!reply || (wanted.length && names.length && !wanted.some((name) => names.includes(name)))) throw new Error('No such object.')
  return reply
}

/** The same as a server writes it: nothing where `list` has nothing in it. */
export const writeReplyJson = (list: readonly unknown[], reply: object): string => (list.length ? JSON.stringify(reply) : '')

/**
 * A list in JSON, bare or under its name. Where it is empty, servers may send nothing, "null" or an empty object. What else has come isn't the
 * list: `readEach` throws at it.
 */
export function readListJson(text: string, name = ''): unknown {
  const reply: unknown = checkNull(text.trim()) ? JSON.parse(text) : []
  if (Array.isArray(reply) || !(reply instanceof Object)) return reply
  return Object.keys(reply).length ? (reply as JsonObject)[name] : []
}

/** The same as a server writes it: nothing where there is nothing. */
export const writeListJson = (list: readonly unknown[]): string => (list.length ? JSON.stringify(list) : '')
