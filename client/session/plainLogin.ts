import { protectedStore } from '../../kit/protectedStore.ts'
import { ZynStorage } from '../core/storage/ZynStorage.ts'
import { globalKey } from './globalKey.ts'
import type { LoginForm } from './LoginForm.ts'
import { signIn } from './signIn.ts'

const serverKey = (userId: string): string => globalKey(`${userId}IP`)

const lastServer = (userId: string): Promise<string> => ZynStorage.getItem(serverKey(userId))

/** The server that this user went to last. */
export async function recallServer(form: LoginForm): Promise<void> {
  const userId = form.entry.userId.trim()
  const server = userId && (await lastServer(userId))
  if (server && form.entry.userId.trim() === userId && !form.isServerLocked) form.set('server', server)
}

/** Fills in the plain form as its last user left it. */
export async function recallPlainLogin(form: LoginForm): Promise<void> {
  const userId = await protectedStore.get('USERNAME')
  if (!userId || form.entry.userId) return
  form.set('userId', userId)
  await recallServer(form)
  if ((await ZynStorage.getItem('SAVEPASSWORD')) !== 'true') return
  form.set('savePassword', true)
  form.offerKept(userId, await lastServer(userId), (await protectedStore.get('PASSWORD')) ?? '')
}

/** After an accepted sign-in. */
export async function keepPlainLogin({ entry: { savePassword, server } }: LoginForm): Promise<void> {
  await protectedStore.set('USERNAME', signIn.userId)
  await (savePassword ? protectedStore.set('PASSWORD', signIn.digest) : protectedStore.remove('PASSWORD'))
  await ZynStorage.setItem('SAVEPASSWORD', String(savePassword))
  await ZynStorage.setItem(serverKey(signIn.userId), server.trim())
}

/** The user has another one by now. */
export async function forgetPlainPassword(userId: string): Promise<void> {
  if ((await protectedStore.get('USERNAME'))?.toLowerCase() === userId.toLowerCase()) await protectedStore.remove('PASSWORD')
}
