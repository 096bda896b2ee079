import type { Exchange } from '../exchange.ts'

/** A record has changed on the server: the data models that were made from its object are to be made anew. */
export const dirtyDataModels: Exchange<{ object: string; forms: number }, string> = {
  needs: 'answer',
  method: 'POST',
  path: '/vetra/RIADataSyncServlet',
  parameters: ({ object, forms }) => ({ ACTION: 'UPDATE_DIRTY_DATAMODEL', OBJ_NAME: object, NO_OF_FORMS: String(forms) }),
  read: (text) => text,
}
