import { readPages } from '../../../kit/pageSequence.ts'
import type { PageInfo } from '../../../wire/fieldForce/associations.ts'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'

/** The kind of pages that a document has; nothing where it has none. */
export function pageKind({ fileType }: Pick<ContentRecord, 'fileType'>): 'pdf' | 'zip' | undefined {
  const kind = fileType.trim().toLowerCase()
  return kind === 'pdf' || kind === 'zip' ? kind : undefined
}

/** All pages of a PDF belong to a record that is linked anew. Of others nobody has said yet which ones do. */
export function defaultPageInfo(content: Pick<ContentRecord, 'fileType' | 'docPages'>): PageInfo {
  const all = content.docPages > 1 ? `1-${content.docPages}` : '1'
  return { selectedPages: pageKind(content) === 'pdf' ? all : '', importantPages: '' }
}

/** How many pages a sequence names. */
export function getPageCountFromPageSequence(content: Pick<ContentRecord, 'fileType'>, sequence: string): number {
  const kind = pageKind(content)
  return kind ? readPages(sequence, kind === 'pdf').length : 0
}
