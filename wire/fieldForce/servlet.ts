import type { Change, Exchange } from '../exchange.ts'
import { readYes } from '../yesOrNo.ts'

type Servlet = 'ContentLibraryServlet' | 'PresentationServlet' | 'CourseServlet' | 'PlacesServlet'

/** One request to a servlet for the field force: what is asked for goes there as JSON, and comes back as JSON. */
export const fieldForceExchange = <Args extends object, Reply>(
  servlet: Servlet,
  action: string,
  read: (reply: unknown) => Reply,
): Exchange<Args, Reply> => ({
  needs: 'proof',
  method: 'POST',
  path: `/vetra/${servlet}`,
  body: 'form',
  parameters: (args) => ({ ACTION: action, DATA: JSON.stringify(args) }),
  // Where there is nothing, a server may send nothing, or "null": each list is empty then.
  read: (text) => read((text.trim() && JSON.parse(text)) || {}),
})

/** A change to which the servlet says yes or no. */
export const fieldForceChange = <Args extends object>(servlet: Servlet, action: string): Change<Args, void> => ({
  ...fieldForceExchange<Args, void>(servlet, action, () => {}),
  changes: true,
  read: readYes,
})
