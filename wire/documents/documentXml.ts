import { checkNull } from '../../kit/texts/checkNull.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import { writeData, writeXml } from '../../kit/texts/xml.ts'
import { readListXml } from '../xmlReply.ts'

/** What is known of a document, by the names of its elements. */
const fields = {
  /** With its ending. */
  name: 'Name',
  /** The ending of its name, which says what it is: "jpg". */
  type: 'Type',
  changedAt: 'Last_Modified',
  changedBy: 'Modified_By',
  createdAt: 'Created_Date',
  createdBy: 'Created_By',
  checkedOut: 'CheckOut',
  /** "Y" for one that was deleted: lists still have it. */
  deleted: 'DeleteFlag',
  description: 'refDescr',
  /** What it is to its record: "Delivery note". */
  documentType: 'docTypeAttach',
  /** The name of the user whose code is `createdBy`. */
  createdByName: 'Created_By_Name',
  /** Which of its pages are shown; empty for all. */
  pages: 'Page_Info',
} as const
type Field = keyof typeof fields
const names = Object.entries(fields) as [Field, string][]

/** A document of a record. */
export type AttachedDocument = { id: string } & Record<Field, string>

export const isDeleted = ({ deleted }: AttachedDocument): boolean => deleted.toUpperCase().includes('Y')

/** What a record has got last under this name. Those that it had `before` aren't meant, by their ids: cameras call all their photos alike. */
export const findNewest = (
  documents: readonly AttachedDocument[],
  name: string,
  before: readonly string[] = [],
): AttachedDocument | undefined => documents.findLast((one) => one.name === name && !isDeleted(one) && !before.includes(one.id))

/** A document of which only some is known. */
export const makeDocument = (known: { id: string } & Partial<AttachedDocument>): AttachedDocument => ({
  ...(Object.fromEntries(names.map(([field]) => [field, ''])) as Record<Field, string>),
  deleted: 'N',
  ...known,
})

/** Throws where the text is something else. */
export const readDocuments = (xml: string): AttachedDocument[] =>
  readListXml(xml, 'ID').map((element) => {
    // Once through them all: a record may have hundreds of documents.
    const texts = new Map([...element.children].map((child) => [child.nodeName, checkNull(child.textContent?.trim())]))
    const known = Object.fromEntries(names.map(([field, name]) => [field, texts.get(name) ?? ''])) as Record<Field, string>
    // Without its type a document would have no tile.
    const type = known.type || (/\.([^.]+)$/.exec(known.name)?.[1] ?? '')
    return { id: element.getAttribute('Document_Id')?.trim() ?? '', ...known, type }
  })

/** Nothing where there are none. */
export function writeDocuments(documents: readonly AttachedDocument[]): string {
  const written = documents.map(({ id, ...known }) =>
    writeXml('ID', names.map(([field, name]) => writeXml(name, writeData(known[field]))).join(''), { Document_Id: id }),
  )
  return written.length ? writeXml('Document', written.join('')) : ''
}

/** As phones keep a list: an object of texts for each document, by its id. Objects have ids that are numbers first, so each notes its place. */
const nameInList = (name: string): string => (name === 'Page_Info' ? 'PAGE_INFO' : name)
const place = 'Place'

export const writeDocumentList = (documents: readonly AttachedDocument[]): string =>
  JSON.stringify(
    Object.fromEntries(
      documents.map((document, index) => [
        document.id,
        { ...Object.fromEntries(names.map(([field, name]) => [nameInList(name), document[field]])), [place]: String(index) },
      ]),
    ),
  )

/** None where the text is no such list. */
export const readDocumentList = (json: string): AttachedDocument[] =>
  Object.entries((readObject(json) ?? {}) as Record<string, Record<string, string | undefined>>)
    .sort(([, one], [, other]) => Number(one[place] ?? Infinity) - Number(other[place] ?? Infinity) || 0)
    .map(([id, texts]) =>
      makeDocument({ id, ...Object.fromEntries(names.map(([field, name]) => [field, String(texts[nameInList(name)] ?? '')])) }),
    )
