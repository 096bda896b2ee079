import { checkEntries, type Fields } from '../checkEntry.ts'

/** A place that users have on their maps. */
export interface OwnPlace {
  /** The customer's code; without one it is the user's own home. */
  customer?: string
  descr: string
  position: string
  isInactive?: boolean
}

const place: Fields<OwnPlace> = { customer: 'text?', descr: 'text', position: 'text', isInactive: 'true or false?' }

export const checkPlaces = (given: unknown): void => checkEntries('fieldForce', given, place)
