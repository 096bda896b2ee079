import type { Exchange } from '../exchange.ts'
import { readListJson } from '../jsonReply.ts'

/** What the user has tagged: for each record some markup that says which one it is, and its tags. */
export const userTags: Exchange<object, string[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: () => ({ ACTION: 'GET_USER_TAG_DTL' }),
  read(text) {
    const rows = readListJson(text)
    if (!Array.isArray(rows)) throw new Error('No rows.')
    return rows.map(String)
  },
}
