import { readXml, textOf } from '../../kit/texts/xml.ts'

/** Where the server keeps the rules that an object has in the client: a page script. Most objects have none. */
export const objectScript = (object: string): string => `/vetra/webwxp/js/${encodeURIComponent(object)}.js`

/** Beside the rows of its answer a script may name further forms ("3,4") that take no entries for the row; nothing when it names none. */
export function readProtectedForms(answer: string): string | undefined {
  const root = answer.includes('protect_subform') ? readXml(answer) : undefined
  return root && textOf(root, 'protect_subform')
}
