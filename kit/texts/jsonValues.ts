import { logged } from '../log.ts'
import { checkNull } from './checkNull.ts'

/** An object as it came, whose members may be anything. */
export type JsonObject = Readonly<Record<string, unknown>>

/** A member as a text; empty where it is missing. */
export const textIn = (value: unknown): string => checkNull(String(value ?? ''))

/** The objects of a list; none where there is no list. Those of a page in a frame are made by an "Object" of its own. */
export const objectsIn = (value: unknown): JsonObject[] =>
  Array.isArray(value) ? value.filter((one) => one && typeof one === 'object') : []

/**
 * Reads a list entry by entry: one that can't be read is left out, and costs the others nothing. Throws where there is no list, or where none
 * of its entries can be read, for then it is a list of something else. `what`: of what it is.
 */
export function readEach<Read, Entry = JsonObject>(what: string, list: unknown, read: (entry: Entry) => Read): Read[] {
  if (!Array.isArray(list)) throw new Error(`No ${what}.`)
  const found = list.flatMap(
    (entry): Read[] =>
      logged(what, 'readEach', () => {
        if (!(entry instanceof Object)) throw new Error(`${entry} is no object.`)
        return [read(entry)]
      }) ?? [],
  )
  if (list.length && !found.length) throw new Error(`No ${what} that can be read.`)
  return found
}
