import { readXml, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'

/** The tags that the user has put on records: row key -> tag ids. */
type TagDetails = ReadonlyMap<string, readonly string[]>

const root = 'TagDetails'

/** A root "TagDetails" with a "row" for each tagged record, its key as attribute, and in it a "tag" for each id. */
export const tagDetails: Exchange<{ refSeries: string }, TagDetails> = {
  method: 'GET',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: ({ refSeries }, { userCode }) => ({
    ACTION: 'GET_REF_SER_TAG_DTL',
    REF_SER: refSeries,
    USER_ID: userCode,
    dummyInt: String(Math.random()),
  }),
  read(text) {
    const all = readXml(text)
    if (all?.nodeName !== root) throw new Error('No tags.')
    return new Map([...all.children].map((row) => [row.getAttribute('key') ?? '', [...row.children].map((tag) => tag.textContent ?? '')]))
  },
}

export const writeTagDetails = (tags: TagDetails): string =>
  writeXml(root, [...tags].map(([key, ids]) => writeXml('row', ids.map((id) => writeXml('tag', id)).join(''), { key })).join(''))
