import { CompanyMistake, checkEntries, checkEntry, type Fields } from '../checkEntry.ts'

export interface Library {
  /** What the library knows of the documents of the object "content_library", beyond their names. */
  documents: OwnContent[]
  /** To whose records documents can be linked. */
  objects: LinkedObject[]
}

export interface OwnContent {
  /** The id of the document. */
  id: string
  title?: string
  pages?: number
  /** The objects to which it belongs. */
  objects?: string[]
  /** What was read from it: column -> value. */
  data?: Record<string, string>
  isPinned?: boolean
  isShared?: boolean
  isInactive?: boolean
  /** Records that have some of its pages: key -> pages. */
  linked?: Record<string, string>
}

export interface LinkedObject {
  object: string
  /** What is said of each record, as markup; columns in braces. */
  template: string
  /** A new one can begin with what a document says. */
  canBegin?: boolean
}

const content: Fields<OwnContent> = {
  id: 'text',
  title: 'text?',
  pages: 'whole number?',
  objects: 'list of texts?',
  data: 'group of texts?',
  isPinned: 'true or false?',
  isShared: 'true or false?',
  isInactive: 'true or false?',
  linked: 'group of texts?',
}
const linkedObject: Fields<LinkedObject> = { object: 'text', template: 'text', canBegin: 'true or false?' }

export function checkLibrary(given: unknown, objects: { code: string }[]): asserts given is Library {
  checkEntry<Library>('fieldForce', given, 'the library', { documents: 'list', objects: 'list' })
  checkEntries('fieldForce', given.documents, content)
  checkEntries('fieldForce', given.objects, linkedObject)
  const linked = given.objects.map(({ object }) => object)
  const lost = linked.find((name) => !objects.some(({ code }) => code === name))
  if (lost) throw new CompanyMistake(`fieldForce.json: documents can be linked to "${lost}", which is no object.`)
  const odd = given.documents.find((one) => one.objects?.some((name) => !linked.includes(name)))
  if (odd) throw new CompanyMistake(`fieldForce.json: "${odd.id}" belongs to an object to which nothing can be linked.`)
}
