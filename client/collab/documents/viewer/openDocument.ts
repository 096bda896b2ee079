import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import type { DoneEvent, PluginMode, Served } from '../ZynPlugin.ts'

export interface Opening {
  document: AttachedDocument
  /** "VIEW" only to look at it. */
  mode: PluginMode
  /** How many documents stand beside it: some that stand alone open by themselves. */
  count: number
  /** Where its picture is shown from. */
  address?: string
  /** What the user has done with it. */
  onDone?: (event: DoneEvent) => void
}

/** What a press on a document does, wherever it is shown: the viewer, the phone's own, or the server's pages. */
export async function openDocument(_plugin: Served, _opening: Opening): Promise<void> {
  throw new Error("Documents can't be opened yet.")
}
