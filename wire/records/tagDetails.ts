import { elementsOf, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { emptyList, readListXml, writeListXml } from '../xmlReply.ts'

/** The tags that the user has put on records: row key -> tag ids. */
type TagDetails = ReadonlyMap<string, readonly string[]>

/** A "row" for each tagged record, its key as attribute, and in it a "tag" for each id. */
export const tagDetails: Exchange<{ refSeries: string }, TagDetails> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: ({ refSeries }, { userCode }) => ({
    ACTION: 'GET_REF_SER_TAG_DTL',
    REF_SER: refSeries,
    USER_ID: userCode,
    dummyInt: String(Math.random()),
  }),
  read: (text) =>
    new Map(
      readListXml(text, 'row').map((row) => [
        row.getAttribute('key')?.trim() ?? '',
        elementsOf(row, 'tag').map((tag) => tag.textContent?.trim() ?? ''),
      ]),
    ),
  nothing: emptyList,
}

export const writeTagDetails = (tags: TagDetails): string =>
  writeListXml([...tags].map(([key, ids]) => writeXml('row', ids.map((id) => writeXml('tag', id)).join(''), { key })))
