import { callPhone } from '../../bridges/phone/bridge.ts'
import { decrypt, encrypt } from '../../bridges/phone/safe.ts'
import { getNumber } from '../../bridges/phone/userDetails.ts'
import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { session } from '../../client/core/session.ts'

const archive = 'file:/storage/emulated/0/presentation/VISITEDWITH.XML.zip'

/** These are for those who try a phone by hand, from the console of its web view. */
export async function secure(): Promise<void> {
  const password = session.page.archivePassword
  if (!password) return
  await ZynAlert.showAlert('secure()')
  try {
    const encrypted = await encrypt(archive, password)
    console.log(`Encrypted file: ${encrypted}`)
    console.log(`Decrypted file: ${await decrypt(encrypted, password)}`)
  } catch {
    console.log('Error with cryptographic operation')
  }
}

/** Whether the phone tells its number; the number itself is nobody's business here. */
export async function getUserDetails(): Promise<void> {
  try {
    console.log((await getNumber()) ? 'The phone knows its number.' : 'The phone has no number.')
  } catch (error) {
    console.log(`The phone does not tell its number: ${error}`)
  }
}

export async function testSilentNotification(): Promise<void> {
  await ZynAlert.showAlert('testSilentNotification()')
  console.log(await callPhone('SilentNotificationSync', 'getSilentData'))
}

export async function callSyncgeofence(): Promise<void> {
  await ZynAlert.showAlert('callSyncgeofence()')
  console.log(await callPhone('SyncGeofence', 'syncgeofence', ['hello']))
}
