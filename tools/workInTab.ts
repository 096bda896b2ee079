import { session } from '../client/core/session.ts'
import { autoSync } from '../client/offline/autoSync.ts'
import * as editing from '../client/offline/editing.ts'
import { offlineStore } from '../client/offline/offlineStore.ts'
import { writeOfflineDataToFile } from '../client/offline/writeOfflineDataToFile.ts'
import { sendable, ZynSync } from '../client/offline/ZynSync.ts'
import { phone } from '../standin/phone/phone.ts'
import { openStartPage } from './openStartPage.ts'

/** For tests of several tabs: each loads this into a frame of its own, and so has a memory of its own. */
export async function workInTab() {
  openStartPage()
  session.user.userID = 'DEMO'
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  return { autoSync, editing, offlineStore, writeOfflineDataToFile, sendable, ZynSync }
}
