import { protectedStore } from '../../../kit/stores/protectedStore.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { serverName } from '../../core/serverName.ts'
import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { globalKey } from '../globalKey.ts'
import { forgetLogins, moveLogins } from '../login/offlineLogin.ts'
import { signIn } from '../signIn.ts'
import { text } from '../texts.ts'
import { removePin, storedPin } from './pin.ts'

/** "1" when the user comes in without a question. */
const answerKey = (userId: string, serverUrl = ''): string => globalKey(`${ownName(userId, serverUrl)}_isPasswordStore`)
/** One for each server: none gets to see the password for another. */
const passwordKey = (userId: string, serverUrl: string): string => `${userId.toLowerCase()}_PASSWORD@${serverName(serverUrl)}`

/** The digest that a user has left here for this server. It is for whoever has proved by PIN or finger that he is that user. */
export const keptPassword = (userId: string, serverUrl = ''): Promise<string | undefined> =>
  protectedStore.get(passwordKey(userId, serverUrl))

/** The same where the user wants no question asked. A PIN asks, whatever he has said before he had one. */
export async function savedPassword(userId: string, serverUrl?: string): Promise<string | undefined> {
  const isAsked = (await ZynStorage.getItem(answerKey(userId, serverUrl))) !== '1' || (await storedPin(userId, serverUrl))
  return isAsked ? undefined : keptPassword(userId, serverUrl)
}

export const keepPassword = (userId: string, serverUrl: string, digest: string): Promise<boolean> =>
  protectedStore.set(passwordKey(userId, serverUrl), digest)

/** After a refused password: the next sign-in keeps the right one. */
export const forgetPassword = (userId: string, serverUrl: string): Promise<void> => protectedStore.remove(passwordKey(userId, serverUrl))

/** After a new PIN: its user wants it to be asked for. */
export const askFromNowOn = (userId: string, serverUrl: string): Promise<boolean> => ZynStorage.setItem(answerKey(userId, serverUrl), '0')

/** After a change of password: the new one takes the place of the kept one. */
export async function replaceKeptPassword(userId: string, serverUrl: string, digest: string): Promise<void> {
  if (await keptPassword(userId, serverUrl)) await keepPassword(userId, serverUrl, digest)
  await moveLogins(userId, serverUrl, digest)
}

/** Everything by which this user comes in without the server's asking for his password. */
export async function forgetCredentials(userId: string, serverUrl = ''): Promise<void> {
  await forgetPassword(userId, serverUrl)
  await removePin(userId, serverUrl)
  await forgetLogins(userId, serverUrl)
  await ZynStorage.removeItem(answerKey(userId, serverUrl))
}

/**
 * After an accepted sign-in. Who has said no is asked again only when he sets up a connection. Who has a PIN isn't asked: it needs the
 * password, and "Save" would let everybody past it.
 */
export async function offerToKeepPassword(): Promise<void> {
  if (!protectedStore.lasting) return
  const { userId, serverUrl, digest, connection } = signIn
  const key = answerKey(userId, serverUrl)
  const hasPin = Boolean(await storedPin(userId, serverUrl))
  const before = await ZynStorage.getItem(key)
  const isAsked = !hasPin && before !== '1' && (before !== '0' || connection !== undefined)
  const isSaved = !hasPin && before === '1'
  const wanted = isAsked ? await ZynAlert.confirm(text.offerToSavePassword, text.savePasswordYes, text.savePasswordNo) : isSaved
  if (wanted || hasPin) await keepPassword(userId, serverUrl, digest)
  else await forgetPassword(userId, serverUrl)
  await ZynStorage.setItem(key, wanted ? '1' : '0')
}
