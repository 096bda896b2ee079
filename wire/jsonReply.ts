import type { JsonObject } from '../kit/texts/jsonValues.ts'
import { readObject } from '../kit/texts/readObject.ts'
import { isNothing } from './xmlReply.ts'

/**
 * The object that a reply holds; nothing where the server says that there is nothing. Throws where something else has come, such as an object
 * without any of the members that are `wanted`.
 */
export function readReplyJson(text: string, ...wanted: readonly string[]): JsonObject | undefined {
  if (isNothing(text)) return undefined
  const reply = readObject(text)
  if (!reply || (wanted.length && !wanted.some((name) => name in reply))) throw new Error('No such object.')
  return reply
}

/** The same as a server writes it: nothing where `list` has nothing in it. */
export const writeReplyJson = (list: readonly unknown[], reply: object): string => (list.length ? JSON.stringify(reply) : '')

/**
 * A list in JSON, bare or under its name, where null is an empty one, too. What else has come in its place isn't the list: `readEach` throws
 * at it.
 */
export function readListJson(text: string, name = ''): unknown {
  const reply: unknown = isNothing(text) ? [] : JSON.parse(text)
  const list = Array.isArray(reply) || !(reply instanceof Object) ? reply : (reply as JsonObject)[name]
  return list === null || list === '' ? [] : list
}

/** The same as a server writes it: nothing where there is nothing. */
export const writeListJson = (list: readonly unknown[]): string => (list.length ? JSON.stringify(list) : '')
