import { readXml, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'

/** What the user has searched for, the most frequent first: a "Root" with a "text" for each. */
export const topSearches: Exchange<{ object: string }, string[]> = {
  method: 'GET',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: ({ object }) => ({ ACTION: 'SEARCH_TOP', OBJ_NAME: object, SEARCH_CONTEXT: '1' }),
  read(text) {
    const root = readXml(text)
    if (root?.nodeName !== 'Root') throw new Error('No list of searches.')
    return [...root.children].map(({ textContent }) => textContent ?? '').filter((text) => text.trim())
  },
}

export const writeTopSearches = (texts: readonly string[]): string =>
  writeXml('Root', texts.map((text) => writeXml('text', writeData(text))).join(''))
