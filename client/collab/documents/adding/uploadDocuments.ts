import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import type { ContentPlugin } from '../ContentPlugin.ts'

/** A file that the user has chosen, with all that he has said of it. */
export interface ChosenFile {
  /** Names it in the ids of its elements, too. */
  id: number
  name: string
  size: number
  /** Nothing for a document of the library: the server has it. */
  content?: File
  libraryId?: string
  description: string
  expiryDate: string
  mayDownload: '2' | '0'
}

/** Sends files one after another, in one queue for the whole page, and tells the plugin of each; gives back those that have not arrived. */
export async function uploadDocuments(
  _plugin: ContentPlugin,
  _files: readonly ChosenFile[],
  _documentType: string,
  _replaced?: AttachedDocument,
): Promise<{ file: ChosenFile; error: string }[]> {
  throw new Error("Documents can't be sent yet.")
}
