import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import type { Served } from '../ZynPlugin.ts'

/** What a drawing of a record's documents shows, and what can be done in it. */
export interface DocumentsView {
  readonly plugin: Served
  /** Nothing as long as they are on their way. */
  readonly documents: readonly AttachedDocument[] | undefined
  /** Of all documents of the record, shown or not. */
  readonly ids: readonly string[]
  /** Why nobody knows which there are, where the user hasn't been told already, and another try. */
  readonly unknown?: { message: string; again(): void }
  readonly canAdd: boolean
  /** It fills a sheet of its own. */
  readonly isSheet: boolean
  readonly until: AbortSignal
  add(): void
  open(document: AttachedDocument): void
  redraw(): void
}
