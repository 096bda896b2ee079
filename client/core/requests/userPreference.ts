import { debug } from '../../../kit/log.ts'
import { userPreference } from '../../../wire/signIn/userPreference.ts'
import { change } from './change.ts'

/** Keeps a choice of the user on the server, in the background: the work that it belongs to doesn't wait for it. */
export async function setUserPreference(object: string, name: string, value: string): Promise<void> {
  const answer = await change(userPreference, { object, name, value }, { busy: false, gates: true, unsure: 'harmless' })
  if (answer.kind !== 'reply') debug(`Exception in setUserPreference [${answer.kind}]`)
}
