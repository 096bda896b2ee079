import type { Exchange } from '../exchange.ts'

/** Ends the user's session on the server, which may show its login page then. */
export const signOut: Exchange<{ battery: string; position: string }, string> = {
  needs: 'answer',
  method: 'GET',
  path: '/vetra/InstanceRemoveServlet',
  parameters: ({ battery, position }) => ({
    ACTION: 'LOGOUT',
    CURRENT_GEO_POS: position,
    BATTERY_STATUS: battery,
    dummyInt: String(Math.floor(Math.random() * 1e9)), // no proxy may answer from memory
  }),
  isReply: () => true,
  read: (text) => text,
}
