import { readObject } from '../../../kit/texts/readObject.ts'
import type { Watched } from '../../../wire/fieldForce/courses.ts'
import { ownStore } from '../../host/ownStore.ts'

/** What the device knows of its user's courses and the server doesn't: it outlives the page, for he may be underground all day. */
interface OwnCourses {
  watched: Watched
  /** Question -> its answer. */
  answers: Record<string, string>
  /** Films that lie on the phone. */
  films: readonly string[]
}

const key = 'COURSES_'

export function readOwn(): OwnCourses {
  const kept = (readObject(ownStore().getText(key)) ?? {}) as Partial<OwnCourses>
  return { watched: {}, answers: {}, films: [], ...kept }
}

export function changeOwn(change: (own: OwnCourses) => Partial<OwnCourses>): void {
  const own = readOwn()
  ownStore().setText(key, JSON.stringify({ ...own, ...change(own) }))
}
