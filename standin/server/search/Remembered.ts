import type { SavedFilter } from '../../../wire/search/objectSearch.ts'
import type { QuickFilter } from '../../../wire/search/tagging.ts'
import type { Session, Visitor } from '../visitors.ts'

/** What the server keeps for a user, by the codes of the objects. */
export interface Remembered {
  /** A text that was searched for with success -> how often. */
  searches: Map<string, Map<string, number>>
  /** Missing while he has none but those of the company. */
  filters: Map<string, readonly SavedFilter[]>
  /** Missing while he has none but those of the company. */
  quickFilters: Map<string, readonly QuickFilter[]>
  /** His own words for tags, by their ids. */
  tagNames: Map<string, Map<string, string>>
  /** Key of a record -> the tags that he has put on it. */
  tagged: Map<string, Map<string, readonly string[]>>
  /** What he likes, by name. */
  preferences: Map<string, string>
}

const nothing = (): Remembered => ({
  searches: new Map(),
  filters: new Map(),
  quickFilters: new Map(),
  tagNames: new Map(),
  tagged: new Map(),
  preferences: new Map(),
})

export function rememberedOf({ remembered }: Visitor, { user }: Session): Remembered {
  const known = remembered.get(user.code) ?? nothing()
  remembered.set(user.code, known)
  return known
}
