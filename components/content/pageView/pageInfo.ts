import { readPages, writePages } from '../../../kit/pageSequence.ts'
import { readList } from '../../../kit/texts/lists.ts'
import type { PageInfo } from '../../../wire/fieldForce/associations.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'

type Paged = Pick<ContentRecord, 'fileType'>

/** The kind of pages that a document has; nothing where it has none. */
export function pageKind({ fileType }: Paged): 'pdf' | 'zip' | undefined {
  const kind = fileType.trim().toLowerCase()
  return kind === 'pdf' || kind === 'zip' ? kind : undefined
}

/** The pages of a document as the server knows them: those of a PDF by their numbers. Nothing where only the file can say them. */
export const knownPages = (content: Pick<ContentRecord, 'fileType' | 'docPages'>): string[] | undefined =>
  pageKind(content) === 'pdf' && content.docPages ? Array.from({ length: content.docPages }, (_, index) => String(index + 1)) : undefined

/** All pages of a PDF belong to a record that is linked anew. Of others nobody has said yet which ones do. */
export const defaultPageInfo = (content: Paged, pages: readonly string[] = []): PageInfo => ({
  selectedPages: pageKind(content) === 'pdf' ? writeSequence(content, pages) : '',
  importantPages: '',
})

/** Pages without numbers have names; a "," in one is written as "%2C", for it parts them. */
export const readSequence = (content: Paged, sequence: string): string[] =>
  pageKind(content) === 'pdf' ? readPages(sequence) : readList(sequence).map((name) => name.replaceAll('%2C', ','))

export const writeSequence = (content: Paged, pages: Iterable<string>): string =>
  pageKind(content) === 'pdf' ? writePages(Array.from(pages, Number)) : Array.from(pages, (name) => name.replaceAll(',', '%2C')).join()

/** What is left of a choice: a shorter document may have taken the place of the one for which it was made. */
export function cutToPages(content: Paged, { selectedPages, importantPages }: PageInfo, pages: readonly string[]): PageInfo {
  const there = new Set(pages)
  const cut = (sequence: string): string =>
    writeSequence(
      content,
      readSequence(content, sequence).filter((page) => there.has(page)),
    )
  return { selectedPages: cut(selectedPages), importantPages: cut(importantPages) }
}

/** How many pages a sequence names. */
export const getPageCountFromPageSequence = (content: Paged, sequence: string): number =>
  pageKind(content) ? readSequence(content, sequence).length : 0
