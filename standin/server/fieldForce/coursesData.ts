import { checkEntries, type Fields } from '../checkEntry.ts'

/** What users learn: films, and questions after the last one. */
export interface OwnCourse {
  code: string
  name: string
  /** Id of a picture among the documents. */
  picture?: string
  /** It is offered to everybody. */
  isForAll?: boolean
  /** It was completed before. */
  isDone?: boolean
  films?: OwnFilm[]
  /** What the questions are about. */
  about?: string
  questions?: OwnQuestion[]
}

interface OwnFilm {
  document: string
  title: string
  /** In seconds. */
  length: number
  /** Up to where it was watched before. */
  watched?: number
}

/** One of the ways to answer it. */
interface OwnQuestion {
  ask: string
  buttons?: string[]
  boxes?: string[]
}

const course: Fields<OwnCourse> = {
  code: 'text',
  name: 'text',
  picture: 'text?',
  isForAll: 'true or false?',
  isDone: 'true or false?',
  films: 'list?',
  about: 'text?',
  questions: 'list?',
}
const film: Fields<OwnFilm> = { document: 'text', title: 'text', length: 'number', watched: 'number?' }
const question: Fields<OwnQuestion> = { ask: 'text', buttons: 'list of texts?', boxes: 'list of texts?' }

export function checkCourses(given: unknown): asserts given is OwnCourse[] {
  checkEntries('fieldForce', given, course)
  for (const { films = [], questions = [] } of given as OwnCourse[]) {
    checkEntries('fieldForce', films, film)
    checkEntries('fieldForce', questions, question)
  }
}
