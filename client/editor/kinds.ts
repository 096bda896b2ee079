import type { EditorEntry } from '../objects/record/EditorEntry.ts'
import type { EditorWays } from './Editor.ts'

/** A kind of record, and what its editor does in its own way; that is loaded when such a record is first opened. */
export interface EditorKind {
  fits(entry: EditorEntry): boolean
  load(): Promise<EditorWays>
}

/** Wizards and processes have pages of their own, which this client doesn't have yet. */
const isTransaction = ({ object }: EditorEntry): boolean => !/^[WZP]$/i.test(object.type)

/** All records that can be opened here. What stands first wins. */
export const kinds: readonly EditorKind[] = [
  { fits: isTransaction, load: async () => (await import('./ZynTransEditor.ts')).ZynTransEditor },
]
