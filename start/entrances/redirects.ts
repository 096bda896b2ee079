import { appResumeRedirect } from '../../bridges/phone/loginRedirect.ts'
import { currentPage } from '../../client/core/frame/pages.ts'
import { ZynAlert } from '../../client/core/frame/popups/ZynAlert.ts'
import { followRedirect, isRedirect } from '../../client/core/redirect.ts'
import { heldRequests } from '../../client/core/requests/heldRequests.ts'
import { session } from '../../client/core/session.ts'
import { debug, errorText } from '../../kit/log.ts'
import { checkNull } from '../../kit/texts/checkNull.ts'

interface Message {
  title: string
  message: string
}
interface Asked {
  redirect: string
  request: string
  response: object
}
let pending: Message | undefined

/**
 * A tapped notification brings the path of a page, or JSON: a message ({"title": "…", "message": "…"}), or a question to the assistant with
 * its answer ({"redirect": "ASK.", "request": "…", "response": {…}}).
 */
export async function pushNotificationRedirect(payload: string): Promise<void> {
  const given = checkNull(payload).trim()
  if (given.startsWith('{')) takeObject(JSON.parse(given))
  else Object.assign(session, { redirectPath: given, redirectTopic: undefined })
  await resumePendingRedirect()
}

function takeObject({ redirect, request = '', response = {}, title = '', message = '' }: Partial<Message & Asked>): void {
  if (!redirect) pending = { title: String(title), message: String(message) }
  else Object.assign(session, { redirectPath: redirect, redirectTopic: { request: String(request), response: JSON.stringify(response) } })
}

/** What came before the user had signed in waits for him; the landing after a sign-in opens a waiting page itself. */
export async function resumePendingRedirect(): Promise<void> {
  if (!session.user.userID || heldRequests.areHeld) return
  if (isRedirect(session.redirectPath)) await followRedirect(currentPage())
  else if (pending) {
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
