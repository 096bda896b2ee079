import { protectedStore } from '../../kit/protectedStore.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { ZynStorage } from '../core/ZynStorage.ts'
import { forgetLogins, moveLogins } from './offlineLogin.ts'
import { removePin, storedPin } from './pin.ts'
import { signIn } from './signIn.ts'
import { text } from './texts.ts'

/** "1" when the user comes in without a question. It holds for every site, and is read before there is one. */
function answerKey(userId: string): string {
  const key = `${userId}_isPasswordStore`
  ZynStorage.addGlobalKey(key)
  return key
}
const passwordKey = (userId: string): string => `${userId.toLowerCase()}_PASSWORD`

/** The digest that a user has left here. It is for whoever has proved by PIN or finger that he is that user. */
export const keptPassword = (userId: string): Promise<string | undefined> => protectedStore.get(passwordKey(userId))

/** The same where the user wants no question asked. */
export async function savedPassword(userId: string): Promise<string | undefined> {
  return (await ZynStorage.getItem(answerKey(userId))) === '1' ? keptPassword(userId) : undefined
}

export const keepPassword = (userId: string, digest: string): Promise<boolean> => protectedStore.set(passwordKey(userId), digest)

/** The server takes it no longer; his next sign-in leaves the right one. */
export const forgetPassword = (userId: string): Promise<void> => protectedStore.remove(passwordKey(userId))

/** The user has another password: what is kept of the old one, now stands for the new one. */
export async function replaceKeptPassword(userId: string, serverUrl: string, digest: string): Promise<void> {
  if (await keptPassword(userId)) await keepPassword(userId, digest)
  await moveLogins(userId, serverUrl, digest)
}

/** Everything by which this user comes in without the server's asking for his password. */
export async function forgetCredentials(userId: string): Promise<void> {
  await forgetPassword(userId)
  await removePin(userId)
  await forgetLogins(userId)
  await ZynStorage.removeItem(answerKey(userId))
}

/** After an accepted sign-in. Who has said no is asked again only when he sets up a connection. His PIN needs the password all the same. */
export async function offerToKeepPassword(): Promise<void> {
  const { userId, digest, connection } = signIn
  const key = answerKey(userId)
  const before = await ZynStorage.getItem(key)
  const isAsked = before !== '1' && (before !== '0' || connection !== undefined)
  const wanted = isAsked ? await ZynAlert.confirm(text.offerToSavePassword, text.savePasswordYes, text.savePasswordNo) : before === '1'
  if (wanted || (await storedPin(userId))) await keepPassword(userId, digest)
  else await forgetPassword(userId)
  await ZynStorage.setItem(key, wanted ? '1' : '0')
}
