import type { PlaceRecord } from '../../../wire/fieldForce/places.ts'

/** What one browser has changed of what the field force visits and learns. */
export interface FieldForceState {
  /** Notice and number of a label -> how often its code was made. */
  labels: Map<string, number>
  /** User -> his places by their keys. */
  places: Map<string, Map<string, PlaceRecord>>
}

export const untouchedFieldForce = (): FieldForceState => ({ labels: new Map(), places: new Map() })
