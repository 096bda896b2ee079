import { callPhone, patience } from '../../../bridges/phone/bridge.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { currentConnection } from '../connections/connections.ts'
import { savedPassword } from '../credentials/keptPassword.ts'
import { nativeDetails } from '../nativeDetails.ts'
import type { LoginForm } from './LoginForm.ts'
import { lastProtocol, serverUrl } from './loginEntry.ts'

/** Fills in the form: for a changed connection with its own values, else as the last user left it. For a new connection only the server. */
export async function recallLogin(form: LoginForm, connection?: 'new' | 'edit'): Promise<void> {
  const record = connection === 'edit' ? await currentConnection() : undefined
  if (!form.isServerLocked) form.set('server', record?.currhostUrl ?? ZynStorage.getLocalItem('hostUrl') ?? '')
  if (connection === 'new') return
  if (record) form.set('device', record.selectedDeviceType === 'Tablet' ? 'TABPC' : 'MZ')
  const userId = (record?.curUser ?? ZynStorage.getLocalItem('userName') ?? '').trim()
  form.set('userId', userId)
  // Whoever changes a connection may be somebody else, who would come in by its form.
  if (!record) await recallPassword(form)
}

/** The password that the user in the form has left here, unless he types one or has a PIN to guard it. */
export async function recallPassword(form: LoginForm): Promise<void> {
  const { server } = form.entry // the phone may name another meanwhile
  const userId = form.entry.userId.trim()
  const digest = userId && (await savedPassword(userId, server))
  if (!digest || form.entry.password) return
  // The phone may name its server without a protocol.
  const protocol = lastProtocol(server) ?? form.entry.protocol
  form.offerKept(userId, serverUrl({ server, protocol }), digest)
}

/** Whoever gave out the phone may have named its server. One that is named late doesn't take the place of what its user has entered meanwhile. */
export async function presetServer(form: LoginForm): Promise<void> {
  const begun = performance.now()
  const details = await nativeDetails(callPhone)
  if (performance.now() - begun > patience && form.entry.server.trim()) return
  for (const { url } of details) {
    if (url === undefined) continue
    form.presetServer(url)
    form.set('protocol', lastProtocol(url) ?? form.entry.protocol)
  }
}
