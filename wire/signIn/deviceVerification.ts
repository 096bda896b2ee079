import type { Change } from '../exchange.ts'

/** Asks the administrator to let an unknown device in; user and host as the login reply names them. A page may say that it is done. */
export const requestApproval: Change<{ USER_CODE: string; REMOTE_HOST: string }, string> = {
  needs: 'answer',
  changes: true,
  method: 'GET',
  path: '/vetra/jsp/UpdateUserDevice.jsp',
  parameters: (device) => device,
  isReply: () => true,
  read: (text) => text,
}

/** Ends the session that the user still has on another phone. */
export const removeMobileSession: Change<{ user: string; session: string }, string> = {
  needs: 'answer',
  changes: true,
  method: 'POST',
  path: '/vetra/AuthenticateServlet',
  body: 'form',
  parameters: ({ user, session }) => ({ action: 'REMOVE_MOBILE_SESSION', USER: user, mobileSessionIdToRemove: session }),
  read: (text) => text,
}
