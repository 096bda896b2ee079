import { leavesOf, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readReplyXml, writeListXml } from '../xmlReply.ts'

/** What the user has searched for, the most frequent first: an element for each, whatever it is called. Headers tell of the server. */
export const topSearches: Exchange<{ object: string }, string[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: ({ object }) => ({ ACTION: 'SEARCH_TOP', OBJ_NAME: object, SEARCH_CONTEXT: '1' }),
  read: (text) => leavesOf(readReplyXml(text)).flatMap((one) => (one.closest('Header') ? [] : one.textContent?.trim() || [])),
}

export const writeTopSearches = (texts: readonly string[]): string => writeListXml(texts.map((text) => writeXml('text', writeData(text))))
