import { appResumeRedirect } from '../bridges/phone/loginRedirect.ts'
import { currentPage } from '../client/core/frame/pages.ts'
import { ZynAlert } from '../client/core/frame/ZynAlert.ts'
import { openScreen } from '../client/core/screens.ts'
import { session } from '../client/core/session.ts'
import { debug, errorText } from '../kit/log.ts'
import { checkNull } from '../kit/texts/checkNull.ts'

interface Message {
  title: string
  message: string
}
let pending: Message | undefined

/** A tapped notification brings the path of a page, or a message as JSON: {"title": "…", "message": "…"}. */
export async function pushNotificationRedirect(payload: string): Promise<void> {
  const given = checkNull(payload).trim()
  const message = readMessage(given)
  if (message) pending = message
  else session.redirectPath = given
  await resumePendingRedirect()
}

function readMessage(text: string): Message | undefined {
  if (!text.startsWith('{')) return undefined
  const { title = '', message = '' } = JSON.parse(text) as Partial<Message>
  return { title: String(title), message: String(message) }
}

/** What came before the user had signed in waits for him; the landing after a sign-in opens a waiting page itself. */
export async function resumePendingRedirect(): Promise<void> {
  if (!session.user.userID) return
  const path = session.redirectPath
  if (path.length > 4) {
    session.redirectPath = ''
    await openScreen('home', { redirect: path }, currentPage())
  } else if (pending) {
    const { title, message } = pending
    pending = undefined
    await ZynAlert.showAlert(message, title)
  }
}

/** Whether the app was opened by a notification, the phone says only when it is asked. */
export async function getAppResumeRedirect(): Promise<void> {
  try {
    const payload = await appResumeRedirect()
    if (payload) await pushNotificationRedirect(payload)
  } catch (error) {
    debug(`ZynRIA : getAppResumeRedirect :: Exception in native method [${errorText(error)}]`)
  }
}
