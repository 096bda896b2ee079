import { readXml, writeData, writeText, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readListXml } from '../xmlReply.ts'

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
type FeedDataReply = { kind: 'rows'; file: string } | { kind: 'none' }

/** "Success,12" names the file by its number, "Success,/path" by its path below the server. */
export const feedRows: Exchange<FeedRowsRequest, FeedDataReply> = {
  needs: 'proof',
  method: 'GET',
  body: 'where long',
  path: '/vetra/WEBWXPRIARequestHandlerServlet',
  parameters: ({ object, query, argNames, argTypes, argValues, search, rows }) => ({
    ACTION: 'XML_DATA_HDR_LIST',
    OBJ_NAME: object,
    ADV_QRY: query,
    ARG_NAMES: argNames,
    ARG_TYPES: argTypes,
    ARG_VALUES: argValues,
    SEARCH_PARAM: search,
    ...(rows ? { CURR_ROW_NUM: String(rows[0]), UPTO_ROW_NUM: String(rows[1]) } : {}),
    dummyInt: String(Math.random()),
  }),
  read(text) {
    const place = text.split(',')[1]?.trim()
    if (place && text.includes('Success')) {
      if (/^\d+$/.test(place)) return { kind: 'rows', file: `/vetra/ZynRIA/HeaderDataFiles/HDR_DATA(${place}).xml` }
      return { kind: 'rows', file: place.replace(/^(?!\/)/, '/') }
    }
    if (text.includes('Failure')) return { kind: 'none' }
    throw new Error('Neither rows nor their absence.')
  },
}

/**
 * The file itself: a "Detail<form>" for each row, and before them the instruction that names their style sheet.
 * A search may bring ten thousand rows, and only those near the screen are ever looked at: until then each stays a text.
 */
export interface FeedFile {
  /** Address of the style sheet that draws the rows; empty where the client draws them. */
  sheet: string
  /** How many rows there are in all; the server may leave them uncounted. */
  total?: number
  rows: string[]
}

export const feedFile = (form: string): Exchange<{ file: string }, FeedFile> => ({
  needs: 'proof',
  method: 'GET',
  path: ({ file }) => file,
  parameters: () => ({}),
  read: (text) => readFeedFile(text, form),
})

export function readFeedFile(text: string, form: string): FeedFile {
  const { rows, rest } = cutRows(text, `Detail${form}`)
  // A single row needs no root, and neither do none. One that breaks off stays broken: rows are missing.
  const root = readXml(rest) ?? readXml(`${rest}<Root/>`)
  if (!root) throw new Error('No file of rows.')
  // What stands in place of them isn't an empty list.
  if (!/<Detail\d/.test(text)) readListXml(root.outerHTML, `Detail${form}`)
  const instruction = [...root.ownerDocument.childNodes].find(({ nodeName }) => nodeName === 'xml-stylesheet')
  const sheet = readXml(`<sheet ${instruction?.nodeValue ?? ''}/>`)?.getAttribute('href') ?? ''
  const total = root.getAttribute('total')
  return { sheet, total: total && /^\d+$/.test(total) ? Number(total) : undefined, rows }
}

/** Cuts the rows out, without reading what is in them. */
function cutRows(text: string, name: string): { rows: string[]; rest: string } {
  const start = new RegExp(`<${name}(?:\\s+[^\\s=>]+\\s*=\\s*(?:"[^"]*"|'[^']*'))*\\s*(/?)>`, 'g')
  const rows: string[] = []
  let rest = ''
  let done = 0
  for (let tag = start.exec(text); tag; tag = start.exec(text)) {
    const end = tag[1] ? start.lastIndex : findEnd(text, `</${name}>`, start.lastIndex)
    rows.push(text.slice(tag.index, end))
    rest += text.slice(done, tag.index)
    done = end
    start.lastIndex = end
  }
  return { rows, rest: rest + text.slice(done) }
}

/** Behind the end tag. Somebody may have written the same words into a field: within character data they end nothing. */
function findEnd(text: string, tag: string, from: number): number {
  for (let end = text.indexOf(tag, from); end >= 0; end = text.indexOf(tag, end + 1)) {
    const inside = text.slice(from, end)
    if (inside.lastIndexOf('<![CDATA[') <= inside.lastIndexOf(']]>')) return end + tag.length
  }
  throw new Error('A row breaks off.')
}

/** The style sheet that the file names. */
export const feedSheet: Exchange<{ address: string }, string> = {
  needs: 'answer',
  method: 'GET',
  path: ({ address }) => address,
  parameters: () => ({}),
  read: (text) => text,
}

interface FeedRowContent {
  domID: string
  /** Names of its key fields. */
  keys: readonly string[]
  fields: Record<string, string>
}

export function writeFeedRow(form: string, { domID, keys, fields }: FeedRowContent): string {
  const attribute = writeXml('attribute', '', { pkNames: keys.map((name) => `${name}:`).join('') })
  const values = Object.entries(fields).map(([name, value]) => writeXml(name, writeData(value)))
  return writeXml(`Detail${form}`, attribute + values.join(''), { domID })
}

export function writeFeedFile({ sheet, total, rows }: FeedFile): string {
  const instruction = sheet && `<?xml-stylesheet type="text/xsl" href="${writeText(sheet)}"?>`
  return `<?xml version="1.0"?>${instruction}${writeXml('Root', rows.join(''), total === undefined ? {} : { total: String(total) })}`
}
