import { protectedStore } from '../../../kit/stores/protectedStore.ts'
import { serverName } from '../../core/serverName.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { globalKey } from '../globalKey.ts'
import { signIn } from '../signIn.ts'
import type { LoginForm } from './LoginForm.ts'
import { lastProtocol, namedProtocol, serverUrl } from './loginEntry.ts'

const serverKey = (userId: string): string => globalKey(`${userId}IP`)

/** Older versions have kept the name without its protocol. */
const lastServer = (userId: string): Promise<string> => ZynStorage.getItem(serverKey(userId))

/** The server that this user went to last. */
export async function recallServer(form: LoginForm): Promise<void> {
  const userId = form.entry.userId.trim()
  const server = userId && (await lastServer(userId))
  if (!server || form.entry.userId.trim() !== userId || form.isServerLocked) return
  form.set('server', server.replace(/^https?:\/\//i, ''))
  form.set('protocol', namedProtocol(server) ?? lastProtocol(server) ?? form.entry.protocol)
}

/** Fills in the plain form as its last user left it. */
export async function recallPlainLogin(form: LoginForm): Promise<void> {
  const userId = await protectedStore.get('USERNAME')
  if (!userId || form.entry.userId) return
  form.set('userId', userId)
  await recallServer(form)
  if ((await ZynStorage.getItem('SAVEPASSWORD')) !== 'true') return
  form.set('savePassword', true)
  const server = await lastServer(userId)
  const protocol = namedProtocol(server) ?? lastProtocol(server)
  // Of a password that an older version has kept, nobody knows whether it was for https only: its user types it once more.
  if (server && !protocol) return
  form.offerKept(userId, serverUrl({ server, protocol: protocol ?? 'http' }), (await protectedStore.get('PASSWORD')) ?? '')
}

/** After an accepted sign-in. */
export async function keepPlainLogin({ entry }: LoginForm): Promise<void> {
  await protectedStore.set('USERNAME', signIn.userId)
  await (entry.savePassword ? protectedStore.set('PASSWORD', signIn.digest) : protectedStore.remove('PASSWORD'))
  await ZynStorage.setItem('SAVEPASSWORD', String(entry.savePassword))
  await ZynStorage.setItem(serverKey(signIn.userId), serverUrl(entry))
}

/** After a change of password: the kept one is wrong now, if it was for this server. */
export async function forgetPlainPassword(userId: string, server: string): Promise<void> {
  const last = (await protectedStore.get('USERNAME')) ?? ''
  const isHis = last.toLowerCase() === userId.toLowerCase() && serverName(await lastServer(last)) === serverName(server)
  if (isHis) await protectedStore.remove('PASSWORD')
}
