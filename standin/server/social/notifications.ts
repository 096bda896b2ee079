/*
 * Sends and clears a user's notifications. Both answers work on the same records, those of the
 * visitor under the code that about hands in, so a cleared message is missing from the next log.
 */
import { type NotificationLog, writeNotifications } from '../../../wire/social/notifications.ts'
import { done, type SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import { about } from '../details/about.ts'
import { findUser } from '../signIn/users.ts'

/** All that the user hasn't cleared. */
const sendLog = about(({ code }, { visitor }) =>
  writeNotifications(
    recordsFor(visitor, code)
      .rows()
      .map(({ msg_id = '', fromcode = '', message = '' }): NotificationLog => {
        // A sender who is no known user gets an empty name; his code still goes out.
        const user_name = findUser(fromcode)?.name ?? ''
        return { msg_id, message, fromcode, user_name, msg_txt: message }
      }),
  ),
)

const clear = about(({ code }, { visitor, values: { msgIds = '' } }) => {
  // The ids come joined by commas: "7,9" deletes 7 and then 9.
  for (const id of msgIds.split(',')) recordsFor(visitor, code).delete(id)
  return done
})

export const notifications: SessionAnswers = {
  'NotificationServlet GET_NOTIFICATION_LOG': sendLog,
  'NotificationServlet UPDATE_NOTIFICATION_LOG_STATUS': clear,
}
