import { readPages } from '../../../../kit/pageSequence.ts'
import { readObject } from '../../../../kit/texts/readObject.ts'

/** Which pages of a document are shown, as the phone's viewers read it. Empty for all. */
export function pageNumbers(pages: string): string {
  const { selectedPages = pages, importantPages } = readObject(pages) ?? {}
  const selected = readPages(String(selectedPages))
  return selected.length ? JSON.stringify({ selectedPages: selected.join(','), importantPages }) : ''
}
