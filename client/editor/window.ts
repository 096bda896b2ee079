/** Takes a value off the page that a script has left there under this name; undefined when there is none. */
export function takeFromPage(name: string): unknown {
  const found: unknown = Reflect.get(window, name)
  Reflect.deleteProperty(window, name)
  return found
}

export const pageFunction = (name: string): unknown => Reflect.get(window, name)

const fromScripts = new WeakSet<object>()

/** Puts functions of an object's script on the page, in the place of those of another script. What the client or the browser has there stays. */
export function putOnPage(functions: ReadonlyMap<string, unknown>): void {
  for (const [name, own] of functions) {
    const present = pageFunction(name)
    // A script may have put it there itself.
    if (present === undefined || present === own || fromScripts.has(Object(present))) Reflect.set(window, name, own)
    fromScripts.add(Object(own))
  }
}

/** Tells scripts of the page which field the user is in. */
export const setCurrentFocusField = (field: string): void => void Object.assign(window, { currentFocusField: field })

/** Of the record that waits for a signature, for scripts of the page and the server's markup. */
const workflowValues = ['wf_refId', 'wf_refSrs', 'wf_objName', 'wf_lineNo', 'wf_createDate'] as const
type WorkflowValues = Record<(typeof workflowValues)[number], string>

export const setWorkflowValues = (values: WorkflowValues): void => void Object.assign(window, values)

/** As they stand now: a script of the page may have changed them. */
export const getWorkflowValues = (): WorkflowValues =>
  Object.fromEntries(workflowValues.map((name) => [name, String(pageFunction(name) ?? '')])) as WorkflowValues
