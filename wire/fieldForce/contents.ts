import { type JsonObject, objectsIn, textIn } from '../../kit/texts/jsonValues.ts'
import { fieldForceChange, fieldForceExchange, jsonIn } from './servlet.ts'

/** The kind of business records to which a document belongs. */
export interface ContentReference {
  refSer: string
  refSerDescr: string
}

/** A document of the library. */
export interface ContentRecord {
  docId: string
  docName: string
  /** What it is to its users: "Price list". */
  docType: string
  /** The ending of its file; "pdf" and "zip" have pages. */
  fileType: string
  /** How it is called; some have no name but that of their file. */
  shDescr: string
  descr: string
  REFERENCES: readonly ContentReference[]
  pinned: 'Y' | 'N'
  docPages: number
  /** What was read from it, as JSON: columns and values. */
  extractedData: string
  shared: 'Y' | 'N'
  /** "N" when it serves no longer. */
  active: 'Y' | 'N'
}

/** The documents, and all series that they have. */
export interface ContentData {
  userDocContents: readonly ContentRecord[]
  refSerList: readonly ContentReference[]
}

const text = (value: unknown): string => textIn(value).trim()
const flag = (value: unknown, otherwise: 'Y' | 'N'): 'Y' | 'N' => (text(value) ? (text(value) === 'Y' ? 'Y' : 'N') : otherwise)

const readContent = (given: JsonObject): ContentRecord => ({
  docId: text(given.docId),
  docName: text(given.docName),
  docType: text(given.docType),
  fileType: text(given.fileType),
  shDescr: text(given.shDescr),
  descr: text(given.descr),
  REFERENCES: objectsIn(given.REFERENCES).map(({ refSer, refSerDescr }) => ({ refSer: text(refSer), refSerDescr: text(refSerDescr) })),
  pinned: flag(given.pinned, 'N'),
  docPages: Number(given.docPages) || 0,
  extractedData: jsonIn(given.extractedData).trim(),
  shared: flag(given.shared, 'N'),
  active: flag(given.active, 'Y'),
})

/** Rows as the library's servlet sends them, and dashboards too. Without an id a document can't be opened. */
export const readContents = (rows: unknown): ContentRecord[] =>
  objectsIn(rows)
    .map(readContent)
    .filter(({ docId }) => docId)

/** `userRights`: "A" add, "E" edit and associate, "D" deactivate, "*" all. */
export const libraryContents = fieldForceExchange<object, { contents: ContentRecord[]; userRights: string }>(
  'ContentLibraryServlet',
  'GET_CONTENTS',
  (reply) => {
    const { contents, userRights } = reply
    if (Object.keys(reply).length && !('contents' in reply || 'userRights' in reply)) throw new Error('No documents.')
    return { contents: readContents(contents), userRights: text(userRights) }
  },
)

export const pinContent = fieldForceChange<Pick<ContentRecord, 'docId' | 'pinned'>>('ContentLibraryServlet', 'SAVE_PIN')

/** For everybody. */
export const deactivateContent = fieldForceChange<Pick<ContentRecord, 'docId'>>('ContentLibraryServlet', 'DEACTIVATE_CONTENT')
