import { session } from '../client/core/session.ts'
import { offlineStore } from '../client/offline/queue/offlineStore.ts'
import { phone } from '../standin/phone/phone.ts'
import { startAfresh } from '../standin/server/instructions.ts'
import { openStartPage } from './openStartPage.ts'

/** For tests of who signs in where: a phone that keeps connections, has none yet, and has nothing to send. */
export async function openEmptyPhone(): Promise<void> {
  openStartPage()
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  session.page.userConnections = true
  localStorage.clear()
  await startAfresh()
  await offlineStore.load()
  await offlineStore.change(() => [])
}
