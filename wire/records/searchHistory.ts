import type { Exchange } from '../exchange.ts'

const longest = 30

/** Remembers what was searched for with success; nobody reads the reply. */
export const searchHistory: Exchange<{ object: string; text: string }, string> = {
  needs: 'answer',
  method: 'GET',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: ({ object, text }) => ({
    ACTION: 'SEARCH_HISTORY',
    OBJ_NAME: object,
    SEARCH_STRING: text.trim().slice(0, longest),
    SEARCH_CONTEXT: '1',
  }),
  read: (text) => text,
}
