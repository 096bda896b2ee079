import { isOnline } from '../../../bridges/phone/network.ts'
import { logged } from '../../../kit/log.ts'
import { shared } from '../../../kit/shared.ts'
import type { Application } from '../../../wire/signIn/applications.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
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

async function changeApplication({ code, description }: Application, stored?: StoredConnection): Promise<boolean> {
  if (!(await mayEndEntries())) return false
  const { userId, serverUrl } = signIn
  const isDefault = (await defaultApplication(userId, serverUrl)) === code || (await ZynAlert.confirm(text.makeDefault, text.yes, text.no))
  if (!isOnline() && stored) await resumeConnection(stored)
  else {
    if (!(await enterApplication(code))) return false
    // The server's own label is that of the application in which the session began.
    signIn.record.curDescrLable = nameFor(code, descriptionOf(signIn.record) || description)
    await callNextProcess(storeConnection)
  }
  if (isDefault) await setDefaultApplication(userId, serverUrl, code)
  return session.application.conApplNm === code
}
