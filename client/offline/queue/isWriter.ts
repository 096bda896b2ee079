import { keyValueStore } from '../../../kit/stores/keyValueStore.ts'

const start = 'OFFLINE-OBJ-'

/** The codes of all who have worked on this phone: the server has said for each what he may do without a network. */
const knownUsers = (): string[] =>
  keyValueStore.keys().flatMap((key) => (key.startsWith(start) ? key.slice(start.length).replace(/@.*/, '') : []))

/** Whether the id of an editor is one of this user's: his code and a number. "DEMO17" is DEMO1's, where there is one. */
export function isWriter(user: string, editorId: string): boolean {
  const fits = (code: string): boolean => editorId.startsWith(code) && /^\d+$/.test(editorId.slice(code.length))
  return user !== '' && fits(user) && !knownUsers().some((other) => other.length > user.length && fits(other))
}
