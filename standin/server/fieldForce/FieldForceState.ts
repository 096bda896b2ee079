import type { Question, Watched } from '../../../wire/fieldForce/courses.ts'
import type { PlaceRecord } from '../../../wire/fieldForce/places.ts'
import type { PresentationRecord } from '../../../wire/fieldForce/presentations.ts'

/** What one browser has changed of what the field force visits and learns. */
export interface FieldForceState {
  /** Notice and number of a label -> how often its code was made. */
  labels: Map<string, number>
  /** User -> his places by their keys. */
  places: Map<string, Map<string, PlaceRecord>>
  /** User -> his presentations, the newest first. */
  presentations: Map<string, PresentationRecord[]>
  /** User -> how far he is. */
  courses: Map<string, CourseState>
}

export interface CourseState {
  watched: Watched
  answers: Map<string, readonly Question[]>
}

export const untouchedFieldForce = (): FieldForceState => ({
  labels: new Map(),
  places: new Map(),
  presentations: new Map(),
  courses: new Map(),
})
