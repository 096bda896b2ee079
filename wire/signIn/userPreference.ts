import type { Change } from '../exchange.ts'

/** Keeps a preference of the signed-in user on the server; nobody reads the reply. */
export const userPreference: Change<{ object: string; name: string; value: string }, string> = {
  needs: 'answer',
  changes: true,
  method: 'POST',
  path: '/vetra/WebWXPRequestHandlerServlet',
  parameters: ({ object, name, value }) => ({
    ACTION: 'SET_USER_PREF',
    OBJ_NAME: object,
    PREF_NAME: name,
    PREF_VAL: value,
    PREF_VAL_TYPE: 'String',
  }),
  read: (text) => text,
}
