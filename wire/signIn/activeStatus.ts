import type { Exchange } from '../exchange.ts'

/** Tells the server that a user doesn't come in with this device any more. */
export const updateActiveStatus: Exchange<{ user: string; device: string }, string> = {
  needs: 'answer',
  method: 'GET',
  path: '/vetra/AuthenticateServlet',
  parameters: ({ user, device }) => ({ USER_ID: user, DEVICE_ID: device, action: 'UPDATE_ACTIVE_STATUS' }),
  read: (text) => text,
}
