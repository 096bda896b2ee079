import { type JsonObject, readEach, textIn } from '../../kit/texts/jsonValues.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import type { Change, Exchange } from '../exchange.ts'
import { readListJson, readReplyJson } from '../jsonReply.ts'
import { readYes } from '../yesOrNo.ts'

type Servlet = 'ContentLibraryServlet' | 'PresentationServlet' | 'CourseServlet' | 'PlacesServlet'

/** What is kept as JSON comes as its text, or as it is. */
export const jsonIn = (value: unknown): string => (value instanceof Object ? JSON.stringify(value) : textIn(value))

/**
 * One request to a servlet for the field force: what is asked for goes there as JSON, and comes back as JSON. Where there is nothing, a server may
 * send nothing, "null" or an empty list.
 */
export const fieldForceExchange = <Args extends object, Reply>(
  servlet: Servlet,
  action: string,
  read: (reply: JsonObject) => Reply,
): Exchange<Args, Reply> => ({
  needs: 'proof',
  method: 'POST',
  path: `/vetra/${servlet}`,
  body: 'form',
  parameters: (args) => ({ ACTION: action, DATA: JSON.stringify(args) }),
  read: (text) => read(readReplyJson(text) ?? {}),
})

/** Asks for a list, which comes bare or under its name. */
export const fieldForceList = <Args extends object, Entry>(
  servlet: Servlet,
  action: string,
  name: string,
  readEntry: (entry: JsonObject) => Entry,
): Exchange<Args, Entry[]> => ({
  ...fieldForceExchange<Args, Entry[]>(servlet, action, () => []),
  read: (text) => readEach(name, readListJson(text, name), readEntry),
})

/** A change to which the servlet says yes or no. `read`: what else it may say then. */
export const fieldForceChange = <Args extends object, Reply = void>(
  servlet: Servlet,
  action: string,
  read = (_: JsonObject): Reply => undefined as Reply,
): Change<Args, Reply> => ({
  ...fieldForceExchange<Args, Reply>(servlet, action, read),
  changes: true,
  read(text) {
    readYes(text)
    return read(readObject(text) ?? {})
  },
})
