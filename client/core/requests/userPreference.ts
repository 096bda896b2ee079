import { debug } from '../../../kit/log.ts'
import { userPreference } from '../../../wire/signIn/userPreference.ts'
import { ask } from './ask.ts'

/** Keeps a choice of the user on the server, in the background: the work that it belongs to doesn't wait for it. */
export async function setUserPreference(object: string, name: string, value: string): Promise<void> {
  const answer = await ask(userPreference, { object, name, value }, { busy: false, gates: true })
  if (answer.kind !== 'reply') debug(`Exception in setUserPreference [${answer.kind}]`)
}
