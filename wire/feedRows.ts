import type { Exchange } from './exchange.ts'

export interface FeedRowsRequest {
  object: string
  /** The advanced search's condition and arguments; empty without one. */
  query: string
  argNames: string
  argTypes: string
  argValues: string
  search: string
  /** The first row and the last; without them every match comes at once. */
  rows?: readonly [from: number, to: number]
}

/** The rows lie in a file whose address follows; or there are none. */
export type FeedDataReply = { kind: 'rows'; file: string } | { kind: 'none' }

/** "Success,12" names the file by its number, "Success,/path" by its path below the server. */
export const feedRows: Exchange<FeedRowsRequest, FeedDataReply> = {
  method: 'GET',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: ({ object, query, argNames, argTypes, argValues, search, rows }) => ({
    ...{ ACTION: 'XML_DATA_HDR_LIST', OBJ_NAME: object, ADV_QRY: query },
    ...{ ARG_NAMES: argNames, ARG_TYPES: argTypes, ARG_VALUES: argValues, SEARCH_PARAM: search },
    ...(rows ? { CURR_ROW_NUM: String(rows[0]), UPTO_ROW_NUM: String(rows[1]) } : {}),
    dummyInt: String(Math.random()),
  }),
  read(text) {
    if (text.includes('Success')) {
      const place = text.split(',')[1]?.trim() ?? ''
      return { kind: 'rows', file: /^\d+$/.test(place) ? `/vetra/ZynRIA/HeaderDataFiles/HDR_DATA(${place}).xml` : place }
    }
    if (text.includes('Failure')) return { kind: 'none' }
    throw new Error('Neither rows nor their absence.')
  },
}

/** The file itself; its reading is the feed's, row by row. */
export const feedFile: Exchange<{ file: string }, string> = {
  method: 'GET',
  path: ({ file }) => file,
  parameters: () => ({}),
  read: (text) => text,
}
