import { protectedStore } from '../../kit/protectedStore.ts'
import { ZynAlert } from '../core/ZynAlert.ts'
import { ZynStorage } from '../core/ZynStorage.ts'
import { signIn } from './signIn.ts'
import { text } from './texts.ts'

/** "1" when the user wants his password kept. It holds for every site, and is read before there is one. */
function answerKey(userId: string): string {
  const key = `${userId}_isPasswordStore`
  ZynStorage.addGlobalKey(key)
  return key
}
const passwordKey = (userId: string): string => `${userId}_PASSWORD`

/** The digest that a user has left here, so that he needn't type his password. */
export async function keptPassword(userId: string): Promise<string | undefined> {
  return (await ZynStorage.getItem(answerKey(userId))) === '1' ? protectedStore.get(passwordKey(userId)) : undefined
}

/** After an accepted sign-in. Who has said no is asked again only when he sets up a connection. */
export async function offerToKeepPassword(): Promise<void> {
  const key = answerKey(signIn.userId)
  const before = await ZynStorage.getItem(key)
  if (before === '0' && !signIn.connection) return
  const wanted = before === '1' || (await ZynAlert.confirm(text.offerToSavePassword, text.savePasswordYes, text.savePasswordNo))
  if (wanted) await protectedStore.set(passwordKey(signIn.userId), signIn.digest)
  else await protectedStore.remove(passwordKey(signIn.userId))
  await ZynStorage.setItem(key, wanted ? '1' : '0')
}
