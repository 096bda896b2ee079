import { isOnline } from '../../../bridges/phone/network.ts'
import { logged } from '../../../kit/log.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { shared } from '../../../kit/shared.ts'
import type { Application } from '../../../wire/signIn/applications.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { findNetworkProblem } from '../../core/requests/gates.ts'
import { session } from '../../core/session.ts'
import { storeConnection } from '../connections/connections.ts'
import { resumeConnection } from '../connections/resumeConnection.ts'
import { descriptionOf, type StoredConnection } from '../connections/StoredConnection.ts'
import { mayEndEntries } from '../endEntries.ts'
import { callNextProcess } from '../landing.ts'
import { tellError } from '../login/insist.ts'
import { signIn } from '../signIn.ts'
import { defaultApplication, setDefaultApplication } from './defaultApplication.ts'
import { nameFor } from './describeApplication.ts'
import { enterApplication } from './processUserData.ts'
import { text } from './texts.ts'

/**
 * Changes the application of the signed-in user, who stays at his site. Without a network it needs the connection that he has left on
 * this device. False: he is where he was.
 */
export const setNewApplicationInfo = shared(async (application: Application, stored?: StoredConnection): Promise<boolean> => {
  const change = () => changeApplication(application, stored)
  return (await logged('ZynSlideMenuPanel', 'setNewApplicationInfo', change, tellError(text.applicationException))) ?? false
})

/** A poor network, which the phone still shows, is none: what he has left here of this application at his site opens all the same. */
const mustDoWithPhone = async ({ selectedSiteCode }: StoredConnection): Promise<boolean> =>
  selectedSiteCode === session.application.siteCode &&
  (!isOnline() || (await busy(text.loadingApplication, findNetworkProblem)) !== undefined)

async function changeApplication({ code, description }: Application, stored?: StoredConnection): Promise<boolean> {
  if (!(await mayEndEntries())) return false
  const { userId, serverUrl } = signIn
  const isDefault = (await defaultApplication(userId, serverUrl)) === code || (await ZynAlert.confirm(text.makeDefault, text.yes, text.no))
  if (stored && (await mustDoWithPhone(stored))) await resumeConnection(stored)
  else {
    if (!(await enterApplication(code))) return false
    // The server's own label is that of the application in which the session began.
    signIn.record.curDescrLable = nameFor(code, descriptionOf(signIn.record) || description)
    await callNextProcess(storeConnection)
  }
  if (isDefault) await setDefaultApplication(userId, serverUrl, code)
  return session.application.conApplNm === code
}
