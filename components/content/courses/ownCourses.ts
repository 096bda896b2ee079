import { readObject } from '../../../kit/texts/readObject.ts'
import type { Watched } from '../../../wire/fieldForce/courses.ts'
import { type OwnStore, ownStore } from '../../host/ownStore.ts'

/** What the device knows of its user's courses and the server doesn't: it outlives the page, for he may be underground all day. */
interface OwnCourses {
  watched: Watched
  /** Question -> its answer. */
  answers: Record<string, string>
  /** Films that lie on the phone. */
  films: readonly string[]
}

const key = 'COURSES_'

export function readOwn(store: OwnStore = ownStore()): OwnCourses {
  const kept = (readObject(store.getText(key)) ?? {}) as Partial<OwnCourses>
  return { watched: {}, answers: {}, films: [], ...kept }
}

/** Whoever has waited for an answer names the store from which he took what was sent: by then a colleague may work here. */
export function changeOwn(change: (own: OwnCourses) => Partial<OwnCourses>, store: OwnStore = ownStore()): void {
  const own = readOwn(store)
  store.setText(key, JSON.stringify({ ...own, ...change(own) }))
}
