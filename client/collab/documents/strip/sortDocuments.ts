/*
 * Orders attached documents by a value read from them, leaving the given list as it was. One table
 * holds a reader for each option, and its keys serve both as the type and as the list of options.
 */
import { readDate } from '../../../../kit/texts/dates.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { contentTypeOf } from '../contentTypes.ts'
import type { Edition } from '../Edition.ts'

type Value = (document: AttachedDocument, edition: Edition) => string | number | undefined

/** By what documents can be sorted: dates as numbers, words whatever their capitals. */
const values = {
  'File Type': ({ type }, edition) => (contentTypeOf(edition, type) ?? '').toLowerCase(),
  'Document Type': ({ documentType }) => documentType.toLowerCase(),
  // The format with a time is tried first; a date alone is read only when that fails.
  Date: ({ createdAt }) => (readDate(createdAt, 'dd-MMM-yyyy HH:mm:ss') ?? readDate(createdAt, 'dd-MMM-yyyy'))?.getTime(),
  Author: ({ createdBy }) => createdBy.toLowerCase(),
} satisfies Record<string, Value>
export type SortOption = keyof typeof values

export const sortOptions = Object.keys(values) as SortOption[]

/** Equal ones stay in their order, and what has no date where it is. */
export function sortDocuments(
  edition: Edition,
  documents: readonly AttachedDocument[],
  by: SortOption,
  isAscending: boolean,
): AttachedDocument[] {
  const read: Value = values[by]
  const valued = documents.map((document) => ({ document, value: read(document, edition) }))
  const sorted = valued
    .filter(({ value }) => value !== undefined)
    .sort(({ value: one }, { value: other }) => (one === other ? 0 : one! > other! === isAscending ? 1 : -1))
  // Dated ones fill the dated places in turn: dates 3, none, 1 become 1, none, 3 when ascending.
  return valued.map((one) => (one.value === undefined ? one : sorted.shift()!).document)
}
