import type { ChosenDocument } from '../../../../wire/documents/addDocument.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'

/** Keeps a document on the phone, with what was said of it, until it can be sent; throws where there is no room. */
export async function keepDocument(_content: Blob, _document: ChosenDocument): Promise<AttachedDocument> {
  throw new Error("Documents can't wait on the phone yet.")
}
