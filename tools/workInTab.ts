import { session } from '../client/core/session.ts'
import { noteFinish, writeOfflineDataToFile } from '../client/offline/entry/writeOfflineDataToFile.ts'
import * as editing from '../client/offline/opened/editing.ts'
import { offlineStore } from '../client/offline/queue/offlineStore.ts'
import { autoSync } from '../client/offline/sending/autoSync.ts'
import { sendable, ZynSync } from '../client/offline/sending/ZynSync.ts'
import { phone } from '../standin/phone/phone.ts'
import { openStartPage } from './openStartPage.ts'

/** For tests of several tabs: each loads this into a frame of its own, and so has a memory of its own. */
export async function workInTab() {
  openStartPage()
  session.user.userID = 'DEMO'
  phone.answers['AppNetworkBandwidth.checkBandwidth'] = 'Good'
  return { autoSync, editing, noteFinish, offlineStore, writeOfflineDataToFile, sendable, ZynSync }
}
