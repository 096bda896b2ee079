import type { SavedFilter } from '../../../wire/search/objectSearch.ts'
import type { Session, Visitor } from '../visitors.ts'

/** What the server keeps for a user, by the codes of the objects. */
export interface Remembered {
  /** A text that was searched for with success -> how often. */
  searches: Map<string, Map<string, number>>
  /** Missing while he has none but those of the company. */
  filters: Map<string, readonly SavedFilter[]>
}

export function rememberedOf({ remembered }: Visitor, { user }: Session): Remembered {
  const known = remembered.get(user.code) ?? { searches: new Map(), filters: new Map() }
  remembered.set(user.code, known)
  return known
}
