/** What one browser has changed of what the field force visits and learns. */
export interface FieldForceState {
  /** Notice and number of a label -> how often its code was made. */
  labels: Map<string, number>
}

export const untouchedFieldForce = (): FieldForceState => ({ labels: new Map() })
