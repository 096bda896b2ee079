import { CompanyMistake, checkEntries, type Fields } from '../checkEntry.ts'

/** A brand that can be shown to customers. */
export interface OwnBrand {
  code: string
  name: string
  tagLine?: string
  /** Every presentation has it. */
  isImportant?: boolean
  /** Ids of documents of the library. */
  documents: string[]
  /** Id of a document -> the pages that are shown unless somebody chooses others. */
  pages?: Record<string, string>
}

/** A presentation that a user has from the start. */
export interface OwnPresentation {
  user: string
  name: string
  /** As they stand in its detail, also with gaps. */
  brands: object[]
}

export const presentation: Fields<OwnPresentation> = { user: 'text', name: 'text', brands: 'list' }

const brand: Fields<OwnBrand> = {
  code: 'text',
  name: 'text',
  tagLine: 'text?',
  isImportant: 'true or false?',
  documents: 'list of texts',
  pages: 'group of texts?',
}

export function checkBrands(given: unknown, objects: readonly { documents?: readonly { id: string }[] }[]): asserts given is OwnBrand[] {
  checkEntries('fieldForce', given, brand)
  const known = objects.flatMap(({ documents = [] }) => documents.map(({ id }) => id))
  const lost = (given as OwnBrand[]).flatMap(({ documents }) => documents).find((id) => !known.includes(id))
  if (lost) throw new CompanyMistake(`fieldForce.json: a brand has the document "${lost}", which no object has.`)
}
