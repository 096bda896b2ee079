import { checkEntries, checkEntry, type Fields } from '../checkEntry.ts'
import { checkCourses, type OwnCourse } from './coursesData.ts'
import { checkLibrary, type Library } from './libraryData.ts'
import { checkPlaces, type OwnPlace } from './placesData.ts'
import { checkBrands, type OwnBrand, type OwnPresentation, presentation } from './presentationsData.ts'

/** What the field force shows, learns and visits, topic by topic; companies/README.md says what each value means. */
export interface FieldForce {
  /** Users for whom there is nothing of it, and those who may only look. */
  emptyFor?: string[]
  lookOnly?: string[]
  library?: Library
  places?: OwnPlace[]
  brands?: OwnBrand[]
  presentations?: OwnPresentation[]
  courses?: OwnCourse[]
}

const fields: Fields<FieldForce> = {
  emptyFor: 'list of texts?',
  lookOnly: 'list of texts?',
  library: 'value?',
  places: 'value?',
  brands: 'value?',
  presentations: 'list?',
  courses: 'value?',
}

export function checkFieldForce(given: unknown, objects: { code: string; documents?: { id: string }[] }[]): asserts given is FieldForce {
  checkEntry<FieldForce>('fieldForce', given, 'the file', fields)
  if (given.library) checkLibrary(given.library, objects)
  if (given.places) checkPlaces(given.places)
  if (given.brands) checkBrands(given.brands, objects)
  checkEntries('fieldForce', given.presentations ?? [], presentation)
  if (given.courses) checkCourses(given.courses)
}
