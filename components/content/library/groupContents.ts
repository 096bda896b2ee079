import type { ContentRecord, ContentReference } from '../../../wire/fieldForce/contents.ts'
import { allSeries, type ContentChoice } from './ContentService.ts'

interface ContentGroup {
  refSerDescr: string
  contents: readonly ContentRecord[]
}

/** Some documents have no name but that of their file. */
export const nameOf = ({ shDescr, docName }: ContentRecord): string => shDescr || docName

/** The same ending is written in either case: "IMG_1.JPG", "logo.jpg". */
export const fileTypeOf = ({ fileType }: ContentRecord): string => fileType.toLowerCase()

const notAssociated = 'Not associated'
const { compare } = new Intl.Collator()

function isWanted(content: ContentRecord, { refSer, isPinnedOnly, docTypes, fileTypes }: ContentChoice): boolean {
  const { REFERENCES, pinned, docType } = content
  return (
    (!isPinnedOnly || pinned === 'Y') &&
    (!docTypes.length || docTypes.includes(docType)) &&
    (!fileTypes.length || fileTypes.includes(fileTypeOf(content))) &&
    (!refSer.length || refSer.includes(allSeries) || REFERENCES.some((one) => refSer.includes(one.refSer)))
  )
}

/** The series to which a document belongs, in words: each once, also where it belongs to several orders. */
export const seriesNames = (references: readonly ContentReference[]): string[] => [
  ...new Set(references.map(({ refSerDescr, refSer }) => refSerDescr || refSer)),
]

/** Below a series only documents that belong to it: who has chosen one doesn't ask what else they belong to. */
function headingsOf({ docType, REFERENCES }: ContentRecord, { groupBy, refSer }: ContentChoice): string[] {
  if (groupBy === 'docContent') return [docType || 'Other']
  const shown = REFERENCES.filter((one) => one.refSer && (refSer.includes(allSeries) || refSer.includes(one.refSer)))
  return shown.length ? seriesNames(shown) : [notAssociated]
}

/** The documents that are wanted, below their headings. */
export function groupContents(contents: readonly ContentRecord[], choice: ContentChoice): ContentGroup[] {
  const groups = new Map<string, ContentRecord[]>()
  const { isDesc } = choice
  const wanted = contents.filter((one) => isWanted(one, choice))
  if (isDesc !== undefined) wanted.sort((one, other) => compare(nameOf(one), nameOf(other)) * (isDesc ? -1 : 1))
  for (const content of wanted)
    for (const heading of headingsOf(content, choice)) groups.set(heading, [...(groups.get(heading) ?? []), content])
  const isLast = (heading: string): number => Number(heading === notAssociated)
  return [...groups]
    .sort(([one], [other]) => isLast(one) - isLast(other) || compare(one, other))
    .map(([refSerDescr, found]) => ({ refSerDescr, contents: found }))
}
