import { hasPhone } from '../../bridges/phone/bridge.ts'
import { getPrivateInfo, readNativeDetails } from '../../bridges/phone/privateInfo.ts'
import { logged } from '../../kit/log.ts'
import { ZynStorage } from '../core/ZynStorage.ts'
import { keptPassword } from './keptPassword.ts'
import type { LoginForm } from './LoginForm.ts'

/** Fills in the form as the last user left it; for a new connection he may be another one. */
export async function recallLogin(form: LoginForm, sameUser: boolean): Promise<void> {
  form.set('server', ZynStorage.getLocalItem('hostUrl') ?? '')
  if (!sameUser) return
  const userId = (ZynStorage.getLocalItem('userName') ?? '').trim()
  form.set('userId', userId)
  const digest = userId && (await keptPassword(userId))
  if (digest && !form.entry.password) form.offerKept(userId, digest)
}

/** Whoever gave out the phone may have named its server. */
export async function presetServer(form: LoginForm): Promise<void> {
  if (!hasPhone()) return
  const details = (await logged('MZLogin', 'getPrivateInfo', async () => readNativeDetails(await getPrivateInfo()))) ?? []
  for (const { url } of details) if (url !== undefined) form.presetServer(url)
}
