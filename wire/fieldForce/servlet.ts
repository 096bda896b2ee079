import type { Exchange } from '../exchange.ts'
import { readJsonException } from '../refusal.ts'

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
  errors: readJsonException,
  // Where there is nothing, a server may send nothing, or "null": each list is empty then.
  read: (text) => read((text.trim() && JSON.parse(text)) || {}),
})
