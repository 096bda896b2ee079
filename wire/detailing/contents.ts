import { elementOf, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { isScrap } from '../words.ts'
import { readListXml, readReplyXml } from '../xmlReply.ts'

/** A document that is shown to customers. */
export interface ContentDocument {
  id: string
  /** The ending of its file: "mp4". */
  type: string
}

const listName = 'DOC_INFO_LIST'

/** An element "DOC_INFO" for each, in a "DOC_INFO_LIST" somewhere in the reply. */
function readContents(text: string): ContentDocument[] {
  if (isScrap(text)) throw new Error('No list of contents.')
  const list = text.includes(listName) ? elementOf(readReplyXml(text), listName) : undefined
  const read = (element: Element) => ({
    id: element.getAttribute('DOC_ID')?.trim() ?? '',
    type: element.getAttribute('DOC_TYPE')?.trim() ?? '',
  })
  return [...(list?.children ?? [])].map(read).filter(({ id }) => id)
}

export const writeContents = (all: readonly ContentDocument[]): string =>
  all.length ? writeXml(listName, all.map(({ id, type }) => writeXml('DOC_INFO', '', { DOC_ID: id, DOC_TYPE: type })).join('')) : ''

/** What a phone still lacks; `existing` are the ids that it has, each followed by ":". */
export const newContents: Exchange<{ existing: string }, ContentDocument[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/CollabGetGroupPostsServlet',
  parameters: ({ existing }) => ({ action: 'GET_COLLAB_CONTENTS_LIST', COLLAB_EXISTS: existing }),
  read(text) {
    // Throws where something else stands in its place: what was found before is still offered then.
    readListXml(text, listName)
    return readContents(text)
  },
}

/** The documents behind one that phones show, for a browser. Whatever the server says without their list, there are none. */
export const mappedContents: Exchange<{ id: string }, ContentDocument[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/CollabDocMappingServlet',
  parameters: ({ id }) => ({ OBJ_NAME: 'dcdet_wiz', REF_ID: id }),
  read: readContents,
}
