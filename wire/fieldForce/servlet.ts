import { textIn } from '../../kit/texts/jsonValues.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import type { Exchange } from '../exchange.ts'
import { makeError, readJsonException, type ServerError } from '../refusal.ts'

/** A no is an exception, or a "failure" with the reason beside it. */
function readFailure(text: string): ServerError[] | undefined {
  const { result, status, error } = readObject(text) ?? {}
  const isFailure = [result, status].some((word) => /^failure$/i.test(String(word)))
  return readJsonException(text) ?? (isFailure ? [makeError({ type: 'E', description: textIn(error) })] : undefined)
}

/** One request to a servlet for the field force: what is asked for goes there as JSON, and comes back as JSON. */
export const fieldForceExchange = <Args extends object, Reply>(
  servlet: 'ContentLibraryServlet' | 'PresentationServlet' | 'CourseServlet' | 'PlacesServlet',
  action: string,
  read: (reply: unknown) => Reply,
): Exchange<Args, Reply> => ({
  method: 'POST',
  path: `/vetra/${servlet}`,
  body: 'form',
  parameters: (args) => ({ ACTION: action, DATA: JSON.stringify(args) }),
  errors: readFailure,
  // Where there is nothing, a server may send nothing, or "null": each list is empty then.
  read: (text) => read((text.trim() && JSON.parse(text)) || {}),
})
