import type { EditorEntry } from '../objects/record/EditorEntry.ts'
import type { EditorWays } from './Editor.ts'
import { isBmrObject } from './isBmrObject.ts'

/** A kind of record, and what its editor does in its own way; that is loaded when such a record is first opened. */
export interface EditorKind {
  fits(entry: EditorEntry): boolean
  load(): Promise<EditorWays>
}

const isOfType =
  (types: RegExp) =>
  ({ object }: EditorEntry): boolean =>
    types.test(object.type)

/** All records that can be opened here. What stands first wins. */
export const kinds: readonly EditorKind[] = [
  { fits: ({ object }) => isBmrObject(object), load: async () => (await import('./ZynBMRWizard.ts')).ZynBMRWizard },
  { fits: isOfType(/^[WZ]$/i), load: async () => (await import('./ZynWizardEditor.ts')).ZynWizardEditor },
  { fits: isOfType(/^P$/i), load: async () => (await import('./ZynProcessEditor.ts')).ZynProcessEditor },
  { fits: isOfType(/^R$/i), load: async () => (await import('./ZynReportBuilder.ts')).ZynReportBuilder },
  // Menus have several words for transactions, or none.
  { fits: () => true, load: async () => (await import('./ZynTransEditor.ts')).ZynTransEditor },
]
